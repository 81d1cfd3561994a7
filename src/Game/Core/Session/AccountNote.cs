namespace Quillfen;

/// <summary>Whose progress the records are, and what the backend has of it. It is saved with them, but only here.</summary>
sealed class AccountNote
{
    /// <summary>The account's id; "" for progress that was made before there were accounts.</summary>
    public string id = "";
    /// <summary>When that was saved which the backend has, by the game's clock.</summary>
    public int savedAt;
    /// <summary>The same for what was on its way there and may have arrived.</summary>
    public int sentAt;
    /// <summary>Keys of the gifts that have come. One that is no longer in the inbox was claimed.</summary>
    public List<string> gifts = [];
}
