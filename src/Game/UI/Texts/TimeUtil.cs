using System.Globalization;

namespace Quillfen;

/// <summary>Unix seconds and durations, and the texts that show them.</summary>
public static class TimeUtil
{
    public static DateTime GetUnixDateTime() => new(1970, 1, 1);

    /// <summary>Seconds since 1970 on the date's own clock, so the date should be UTC.</summary>
    public static int ToUnixTimestamp(DateTime date) => (int)(date - GetUnixDateTime()).TotalSeconds;

    public static int GetDeviceTime() => ToUnixTimestamp(GameTime.UtcNow);

    public static DateTime GetLocalDateTime(int eventTime) =>
        DateTime.SpecifyKind(GetUnixDateTime().AddSeconds(eventTime), DateTimeKind.Utc).ToLocalTime();

    /// <summary>Date and time as the player's own machine writes them.</summary>
    public static string GetLocalizedDateTime(int eventTime)
    {
        // CurrentCulture is invariant everywhere in the game; CurrentUICulture is still the player's.
        var culture = CultureInfo.CurrentUICulture;
        var local = GetLocalDateTime(eventTime);
        return local.ToString("d", culture) + " " + local.ToString("t", culture);
    }

    /// <summary>
    /// "1D 1H 30S": the largest units first, empty ones left out, at most numSignificantUnits of them (0: all).
    /// Without showDays the days count as hours.
    /// </summary>
    public static string FormatTime(int seconds, int numSignificantUnits, bool showDays)
    {
        var time = TimeSpan.FromSeconds(seconds);
        (int Amount, string Key)[] units =
        [
            (showDays ? time.Days : 0, "FormatTimeRemaining_D"),
            (showDays ? time.Hours : time.Days * 24 + time.Hours, "FormatTimeRemaining_H"),
            (time.Minutes, "FormatTimeRemaining_M"),
            (time.Seconds, "FormatTimeRemaining_S"),
        ];
        var parts = new List<string>();
        foreach (var (amount, key) in units)
        {
            var room = numSignificantUnits < 1 || parts.Count < numSignificantUnits;
            var nothingElse = parts.Count == 0 && key == units[^1].Key;
            if (room && (amount >= 1 || nothingElse))
                parts.Add(amount + LocalizationManager.instance.GetText(key));
        }
        return string.Join(' ', parts).Trim();
    }

    /// <summary>The largest unit alone; days only from five days on.</summary>
    public static string FormatTimeAbbrevated(int seconds) =>
        FormatTime(seconds, 1, TimeSpan.FromSeconds(seconds).Days > 4);

    /// <summary>"1:05", and "65:00" for more than an hour.</summary>
    public static string FormatClockRemaining(int secondsRemaining) =>
        $"{secondsRemaining / 60}:{secondsRemaining % 60:00}";
}
