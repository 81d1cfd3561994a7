using Xunit;

namespace Quillfen.Tests;

public sealed class LeaderboardScoreTests : IDisposable
{
    readonly HeadlessGame m_game = new();

    public LeaderboardScoreTests() => m_game.Start();

    public void Dispose() => m_game.Dispose();

    /// <summary>Ascensions, office, and how many seconds ago the last ascension was.</summary>
    [Theory]
    [InlineData(3, 47, 7_200, 30_479_997, "3 47 7200")]
    [InlineData(250, 1_200, 7_200, 2_139_999_997, "213 999 7200")]
    [InlineData(3, 0, 1, 30_009_999, "3 0 0")]
    [InlineData(3, 0, 0, 30_000_000, "3 0 35996400")]
    [InlineData(1, 2, 35_999_999, 10_020_000, "1 2 35996400")]
    [InlineData(1, 2, 36_000_000, 10_020_000, "1 2 35996400")]
    public void The_soonest_goes_first_among_equals(int ascensions, int office, int seconds, int packed, string unpacked)
    {
        m_game.SetTimer(AscensionManager.LAST_ASCENDED_TIMER_KEY, -seconds);
        Assert.Equal((packed, unpacked), PackAndUnpack("AscensionLeaderboardScore", ascensions, office));
    }

    [Theory]
    [InlineData("BaseLeaderboardScore", 42, 42, "42")]
    [InlineData("BaseLeaderboardScore", 0, 0, "")]
    [InlineData("AscensionLeaderboardScore", 42, 0, "")]
    [InlineData("EventLeaderboardScore", 42, 0, "")]
    public void What_cannot_be_packed_stays_nothing(string type, int value, int packed, string unpacked) => Assert.Equal((packed, unpacked), PackAndUnpack(type, value));

    [Fact]
    public void A_name_that_no_class_has_makes_no_score()
    {
        using var log = new LogCapture();
        Assert.Null(LeaderboardManager.CreateLeaderboardScore("BaseLeaderboardScore "));
        Assert.Null(LeaderboardManager.CreateLeaderboardScore("", null));
        Assert.Equal(["Warning: unknown score type: BaseLeaderboardScore "], log.Lines);
    }

    static (int, string) PackAndUnpack(string type, params int[] values)
    {
        var score = LeaderboardManager.CreateLeaderboardScore(type)!;
        score.decryptedValues.AddRange(values);
        score.Encrypt();
        var copy = LeaderboardManager.CreateLeaderboardScore(type)!;
        copy.encryptedValue = score.encryptedValue;
        copy.Decrypt();
        return (score.encryptedValue, string.Join(' ', copy.decryptedValues));
    }
}
