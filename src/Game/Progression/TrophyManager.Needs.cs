namespace Quillfen;

public sealed partial class TrophyManager
{
    public bool initialized => false;

    /// <summary>One of this type was reached and hasn't been looked at.</summary>
    public bool HasNewTrophies(string trophyType) => false;

    /// <summary>The reward of one of this type waits to be claimed.</summary>
    public bool HasUnclaimedTrophies(string trophyType) => false;
}
