// What others know of the backend's answers, wherever they are made.
global using AccountInfo = Bandwagon.Platform.AccountInfo;
global using GetLeaderboardResult = Bandwagon.Platform.GetLeaderboardResult;
global using PlayerLeaderboardEntry = Bandwagon.Platform.PlayerLeaderboardEntry;
global using PlayFabError = Bandwagon.Platform.CloudError;
global using PlayFabErrorCode = Bandwagon.Platform.CloudErrorCode;
global using StatisticUpdate = Bandwagon.Platform.StatisticUpdate;
global using UserDataRecord = Bandwagon.Platform.UserDataRecord;
