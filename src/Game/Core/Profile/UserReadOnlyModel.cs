namespace Quillfen;

/// <summary>What the backend alone writes about a player.</summary>
public sealed class UserReadOnlyModel : BaseModel
{
    /// <summary>Keeps the player off the common leaderboards.</summary>
    public bool isCheater;

    /// <summary>Reads the records that the backend keeps, one for each field.</summary>
    public static UserReadOnlyModel? UnPack(IReadOnlyDictionary<string, string>? records) =>
        FieldRecords.UnPack<UserReadOnlyModel>(records);
}
