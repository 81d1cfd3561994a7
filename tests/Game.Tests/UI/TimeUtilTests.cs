/*
 * Checks how TimeUtil writes durations, clocks and dates, and how it converts between Unix seconds
 * and DateTime. Durations take their unit letters from the localization table, so those tests run
 * inside WithUnits, which sets up a World with a small table. The date test changes the cultures
 * of the running thread and puts them back.
 */
using System.Globalization;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class TimeUtilTests
{
    const int Day = 86_400;

    /// <summary>
    /// Zero units means no limit, and 1 keeps only the largest, so 61 seconds are 1M. Units that
    /// are zero are skipped and not counted: two days and 30 seconds fill a limit of 2. Without
    /// days the hours run on, to 25H.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true, "0S")]
    [InlineData(60, 0, true, "1M")]
    [InlineData(61, 1, true, "1M")]
    [InlineData(3_600, 0, true, "1H")]
    [InlineData(3_601, 0, true, "1H 1S")]
    [InlineData(90_000, 1, false, "25H")]
    [InlineData(90_000, 1, true, "1D")]
    [InlineData(90_000, 0, true, "1D 1H")]
    [InlineData(2 * Day + 30, 2, true, "2D 30S")]
    public void Writes_durations(int seconds, int units, bool showDays, string expected) =>
        Assert.Equal(expected, WithUnits(() => TimeUtil.FormatTime(seconds, units, showDays)));

    /// <summary>
    /// Days are used from five days on; one hour less is still written as 119H.
    /// </summary>
    [Theory]
    [InlineData(5 * Day - 3_600, "119H")]
    [InlineData(5 * Day, "5D")]
    [InlineData(59, "59S")]
    public void Shortens_durations_to_one_unit(int seconds, string expected) =>
        Assert.Equal(expected, WithUnits(() => TimeUtil.FormatTimeAbbrevated(seconds)));

    /// <summary>
    /// Takes a function and not a finished text, because the formatting has to happen while the
    /// world with these unit names exists.
    /// </summary>
    static string WithUnits(Func<string> format)
    {
        using var world = new World();
        LocalizationManager.instance.LoadCSV("""
            KEY,English
            FormatTimeRemaining_D,D
            FormatTimeRemaining_H,H
            FormatTimeRemaining_M,M
            FormatTimeRemaining_S,S
            """);
        return format();
    }

    /// <summary>
    /// Minutes are never turned into hours, so 3,900 seconds are 65:00.
    /// </summary>
    [Theory]
    [InlineData(9, "0:09")]
    [InlineData(65, "1:05")]
    [InlineData(600, "10:00")]
    [InlineData(3_900, "65:00")]
    public void Writes_a_clock(int seconds, string expected) => Assert.Equal(expected, TimeUtil.FormatClockRemaining(seconds));

    [Fact]
    public void Counts_seconds_from_1970_and_back()
    {
        Assert.Equal(0, TimeUtil.ToUnixTimestamp(TimeUtil.GetUnixDateTime()));
        Assert.Equal(DateTimeOffset.FromUnixTimeSeconds(1_750_000_000).LocalDateTime, TimeUtil.GetLocalDateTime(1_750_000_000));
        Assert.Equal(TimeUtil.ToUnixTimestamp(GameTime.UtcNow), TimeUtil.GetDeviceTime());
    }

    [Fact]
    public void Dates_follow_the_players_language_though_numbers_do_not()
    {
        (CultureInfo current, CultureInfo player) = (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture);
        try
        {
            // The two cultures are set apart, so the German form can only come from the UI
            // culture.
            CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
            CultureInfo.CurrentUICulture = GermanCulture.Make();
            // Starts from local time, so the expected text is the same in whatever time zone the
            // test runs.
            int moment = TimeUtil.ToUnixTimestamp(new DateTime(2027, 3, 14, 15, 9, 0, DateTimeKind.Local).ToUniversalTime());
            Assert.Equal("14.03.2027 15:09", TimeUtil.GetLocalizedDateTime(moment));
        }
        finally
        {
            (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture) = (current, player);
        }
    }
}
