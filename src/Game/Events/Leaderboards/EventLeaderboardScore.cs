namespace Quillfen;

/// <summary>The level reached in a live event, then how early. Packed from the level; the time is that of the packing.</summary>
public abstract class EventScore : BaseLeaderboardScore
{
    /// <summary>Seconds from the event's start within which an earlier level counts for more: 30 days.</summary>
    public const int TIME_BUFFER = 30 * TimeHelper.DAY;
    public const int PRIMARY_SCORE_BUFF = 10_000_000;

    /// <summary>The highest level for which every score fits into the number. Those beyond it rank by time alone.</summary>
    const int MAX_LEVEL = 213;

    /// <summary>Whose start the time is counted from. Without it nothing can be packed.</summary>
    public UserEventScheduleConfig? scheduleConfig;

    public sealed override void Encrypt()
    {
        if (decryptedValues.Count == 0 || scheduleConfig == null)
            return;
        var timeLeft = TimeHelper.GetTimeRemainingUntilEvent(scheduleConfig.GetStartTimestamp() + TIME_BUFFER);
        encryptedValue = Math.Min(decryptedValues[0], MAX_LEVEL) * PRIMARY_SCORE_BUFF + Math.Clamp(timeLeft, 0, PRIMARY_SCORE_BUFF - 1);
    }

    public sealed override void Decrypt()
    {
        if (encryptedValue >= 1)
            SetDecryptedValues(encryptedValue / PRIMARY_SCORE_BUFF, TIME_BUFFER - encryptedValue % PRIMARY_SCORE_BUFF);
    }
}

/// <summary>The score of the event's board.</summary>
public sealed class EventLeaderboardScore : EventScore;

/// <summary>The score of the board of the campaign's kind that an event has.</summary>
public sealed class EventProgressionLeaderboardScore : EventScore;
