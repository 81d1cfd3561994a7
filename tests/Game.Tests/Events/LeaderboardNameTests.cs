using Xunit;

namespace Quillfen.Tests;

public class LeaderboardNameTests
{
    [Theory]
    [InlineData("Ann", "ABC", "Ann")]
    [InlineData("", "0123456789ABCDEF", "012**********DEF")]
    [InlineData(null, "ABCDEF", "ABCDEF")]
    [InlineData("  ", "", "???")]
    [InlineData("<b>$Accept</b>", "A", "<b>$Accept</b>")]
    [InlineData("one\ntwo\u202Eeerht", "A", "onetwoeerht")]
    [InlineData("12345678901234567890123456789", "A", "1234567890123456789012345")]
    public void A_name_keeps_to_its_row(string? name, string id, string shown) =>
        Assert.Equal(shown, LeaderboardManager.GetLeaderboardDisplayName(new() { DisplayName = name, PlayFabId = id }));

    [Fact]
    public void Nobody_has_no_name() => Assert.Equal("???", LeaderboardManager.GetLeaderboardDisplayName(null));
}
