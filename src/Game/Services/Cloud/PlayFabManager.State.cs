using Bandwagon.Platform;

namespace Quillfen;

/// <summary>What is being asked of the backend, and what became of the last question of each kind.</summary>
public sealed partial class PlayFabManager
{
    readonly BackendQuestion m_customLogin = new("Login", "Login request is already pending.");
    readonly BackendQuestion m_marravistaLogin = new("Login", "Login request is already pending.");
    readonly BackendQuestion m_linkCustomId = new("LinkCustomId", "LinkCustomId request is already pending.");
    readonly BackendQuestion m_linkMarravista = new("LinkMarravista", "Link request is already pending.");
    readonly BackendQuestion m_unlinkCustomId = new("UnlinkCustomId", "Unlink request is already pending.");
    readonly BackendQuestion m_getTitleData = new("GetTitleData", "Get title data request is already pending.");
    readonly BackendQuestion m_getServerTime = new("GetServerTime", "Get server time request is already pending.");
    readonly BackendQuestion m_getUserData = new("GetUserData", "Get user data request is already pending.");
    readonly BackendQuestion m_updateUserData = new("UpdateUserData", "Update user data request is already pending.");
    readonly BackendQuestion m_getLeaderboard = new("GetLeaderboard", "Get leaderboard request is already pending for statistic ");
    readonly BackendQuestion m_getLeaderboardAroundPlayer = new("GetLeaderboardAroundPlayer", "Get leaderboard around player request is already pending for statistic ");
    readonly BackendQuestion m_updatePlayerStatistics = new("UpdatePlayerStatistics", "Update player statistics request is already pending.");
    readonly BackendQuestion m_updateUserTitleDisplayName = new("UpdateUserTitleDisplayName", "Update user title display name is already pending.");

    BackendQuestion[] m_questions =>
    [
        m_customLogin, m_marravistaLogin, m_linkCustomId, m_linkMarravista, m_unlinkCustomId, m_getTitleData, m_getServerTime,
        m_getUserData, m_updateUserData, m_getLeaderboard, m_getLeaderboardAroundPlayer, m_updatePlayerStatistics, m_updateUserTitleDisplayName,
    ];

    public bool isCustomLoginRequestPending => m_customLogin.isPending;

    public bool isMarravistaLoginRequestPending => m_marravistaLogin.isPending;

    public bool isLinkCustomIdRequestPending => m_linkCustomId.isPending;
    public int linkCustomIdAttempt => m_linkCustomId.attempt;
    public PlayFabError? linkCustomIdError => m_linkCustomId.error;

    public bool isLinkMarravistaRequestPending => m_linkMarravista.isPending;
    public int linkMarravistaAttempt => m_linkMarravista.attempt;
    public PlayFabError? linkMarravistaError => m_linkMarravista.error;

    public bool isUnlinkCustomIdRequestPending => m_unlinkCustomId.isPending;
    public int unlinkCustomIdAttempt => m_unlinkCustomId.attempt;
    public PlayFabError? unlinkCustomIdError => m_unlinkCustomId.error;

    public bool isGetTitleDataRequestPending => m_getTitleData.isPending;
    public int getTitleDataAttempt => m_getTitleData.attempt;
    public PlayFabError? getTitleDataError => m_getTitleData.error;

    public bool isGetServerTimeRequestPending => m_getServerTime.isPending;
    public int getServerTimeAttempt => m_getServerTime.attempt;
    public PlayFabError? getServerTimeError => m_getServerTime.error;

    public bool isGetUserDataRequestPending => m_getUserData.isPending;
    public int getUserDataAttempt => m_getUserData.attempt;
    public PlayFabError? getUserDataError => m_getUserData.error;

    public bool isUpdateUserDataRequestPending => m_updateUserData.isPending;
    public int updateUserDataAttempt => m_updateUserData.attempt;
    public PlayFabError? updateUserDataError => m_updateUserData.error;

    public GetLeaderboard? getLeaderboardPendingRequest => m_getLeaderboard.pending as GetLeaderboard;
    public int getLeaderboardAttempt => m_getLeaderboard.attempt;
    public PlayFabError? getLeaderboardError => m_getLeaderboard.error;

    public GetLeaderboardAroundPlayer? getLeaderboardAroundPlayerPendingRequest => m_getLeaderboardAroundPlayer.pending as GetLeaderboardAroundPlayer;
    public int getLeaderboardAroundPlayerAttempt => m_getLeaderboardAroundPlayer.attempt;
    public PlayFabError? getLeaderboardAroundPlayerError => m_getLeaderboardAroundPlayer.error;

    public UpdatePlayerStatistics? updatePlayerStatisticsPendingRequest => m_updatePlayerStatistics.pending as UpdatePlayerStatistics;
    public int updatePlayerStatisticsAttempt => m_updatePlayerStatistics.attempt;
    public PlayFabError? updatePlayerStatisticsError => m_updatePlayerStatistics.error;

    public UpdateUserTitleDisplayName? updateUserTitleDisplayNamePendingRequest => m_updateUserTitleDisplayName.pending as UpdateUserTitleDisplayName;
    public int updateUserTitleDisplayNameAttempt => m_updateUserTitleDisplayName.attempt;
    public PlayFabError? updateUserTitleDisplayNameError => m_updateUserTitleDisplayName.error;
}
