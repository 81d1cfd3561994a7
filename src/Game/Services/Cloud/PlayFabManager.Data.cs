using Bandwagon.Platform;

namespace Quillfen;

/// <summary>The player's records, what the operator says to all, and the time.</summary>
public sealed partial class PlayFabManager
{
    /// <summary>The most keys that one writing may name, written and removed ones together.</summary>
    public const int UPDATE_USER_DATA_KEY_LIMIT = 10;

    /// <summary>There was no such game before. In Unix seconds.</summary>
    const long EARLIEST_TIME = 1_500_000_000;

    // Kept on this device.
    const string PLAYER_FIRST_LOGIN_TIMESTAMP = "playerFirstLoginTimestamp";
    const string PLAYER_HAS_SENT_D3_ADJUST_EVENT = "playerHasSentD3AdjustEvent";
    const string PLAYER_HAS_SENT_D7_ADJUST_EVENT = "playerHasSentD7AdjustEvent";

    /// <summary>The time of the login that made the account is known.</summary>
    bool m_isFirstLoginNoted;

    /// <summary>Reads the records anew.</summary>
    /// <param name="isForced">Also while another reading is under way, and without a pause before the next attempt.</param>
    public Steps GetUserData(bool isForced = false) => Ask(m_getUserData, new GetUserData(), (GetUserDataResult result) =>
    {
        Log.Info("Loaded from cloud. " + result.DataVersion);
        (userData, userDataOwner, dataVersion) = (result.Data, playFabId, result.DataVersion);
    }, isForced);

    /// <param name="data">Records to write, by key.</param>
    /// <param name="keysToRemove">Records to take away.</param>
    /// <param name="forceUpdate">Also while another writing is under way.</param>
    public Steps UpdateUserData(IReadOnlyDictionary<string, string>? data, IReadOnlyList<string>? keysToRemove, bool forceUpdate) =>
        Ask(m_updateUserData, new UpdateUserData(data, keysToRemove), (UpdateUserDataResult result) => dataVersion = result.DataVersion, forceUpdate);

    public Steps GetTitleData() => Ask(m_getTitleData, new GetTitleData(), (GetTitleDataResult result) => titleData = result.Data);

    public Steps GetServerTime()
    {
        if (initialized && !isGetServerTimeRequestPending)
            serverTime = 0;
        return Ask(m_getServerTime, new ExecuteCloudScript("getServerTime", null), (ExecuteCloudScriptResult result) =>
        {
            if (result.FunctionResult.Member("serverTime").Long() is not (> EARLIEST_TIME and < int.MaxValue) and var wrong)
                return new PlayFabError { Error = PlayFabErrorCode.ConnectionError, ErrorMessage = $"{wrong} is no time." };
            serverTime = result.FunctionResult.Member("serverTime").Int();
            TrackRetention();
            return null;
        });
    }

    /// <summary>Whoever brought the player here hears when he is still there after three days, and after seven.</summary>
    void TrackRetention()
    {
        if (newlyCreated)
        {
            if (!m_isFirstLoginNoted)
                LocalStorage.SetInt(PLAYER_FIRST_LOGIN_TIMESTAMP, serverTime);
            m_isFirstLoginNoted = true;
            return;
        }
        if (LocalStorage.Get(PLAYER_FIRST_LOGIN_TIMESTAMP, 0) is not (> 0 and var first))
            return;
        TrackMilestone(3, PLAYER_HAS_SENT_D3_ADJUST_EVENT, "ADJUST_PLAYER_RETAINS_D3");
        TrackMilestone(7, PLAYER_HAS_SENT_D7_ADJUST_EVENT, "ADJUST_PLAYER_RETAINS_D7");

        void TrackMilestone(int days, string flag, string milestone)
        {
            if (serverTime - first <= days * TimeHelper.DAY || LocalStorage.Get(flag, false))
                return;
            AnalyticsHelper.TrackCPEEvent(milestone);
            LocalStorage.Set(flag, true);
        }
    }
}
