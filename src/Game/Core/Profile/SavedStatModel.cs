namespace Quillfen;

/// <summary>One statistic, counted over seven spans of the player's history.</summary>
public sealed class SavedStatModel : BaseModel
{
    /// <summary>This run: since the last retirement or ascension.</summary>
    public BigInteger game;
    /// <summary>Since the last ascension.</summary>
    public BigInteger life;
    /// <summary>The best single run since the last ascension.</summary>
    public BigInteger lifeMax;
    public BigInteger all;
    /// <summary>The best single run ever.</summary>
    public BigInteger allMax;
    public BigInteger daily;
    public BigInteger weekly;

    public void ResetGameStats() => game = 0;

    public void ResetLifeStats() => life = lifeMax = 0;

    public void ResetAllStats() => all = allMax = 0;

    public void ResetDailyStats() => daily = 0;

    public void ResetWeeklyStats() => weekly = 0;
}
