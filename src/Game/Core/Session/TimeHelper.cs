namespace Quillfen;

/// <summary>Times seen from the game's clock.</summary>
public static class TimeHelper
{
    /// <summary>In seconds.</summary>
    public const int DAY = 86400;

    /// <summary>The number of today by the server's clock.</summary>
    public static int GetServerDay() => TimeManager.instance.serverTime / DAY;

    public static DateTime GetServerDateTime() => DateTime.UnixEpoch.AddSeconds(TimeManager.instance.serverTime);

    public static int GetTimeElapsedSinceEvent(int eventTime) => TimeManager.instance.serverTime - eventTime;

    /// <summary>Negative once the moment has passed.</summary>
    public static int GetTimeRemainingUntilEvent(int eventTime) => eventTime - TimeManager.instance.serverTime;

    /// <summary>Milliseconds since the program started; game time can't stop them.</summary>
    public static long GetTimeSinceGameStart() => GetUtcMilliseconds() - TimeManager.instance.startTime;

    public static long GetTimePassedFromServerSince(int value) => TimeManager.instance.serverTime - value;

    internal static long GetUtcMilliseconds() => GameTime.UtcNow.Ticks / TimeSpan.TicksPerMillisecond;
}
