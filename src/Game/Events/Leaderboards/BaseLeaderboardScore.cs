namespace Quillfen;

/// <summary>
/// What a player is ranked by, packed into the one number that a board keeps for each. The plain score is a single number and stays what it is;
/// others pack a level and a time, the level first.
/// <code>
/// score.decryptedValues.Add(level);    score.encryptedValue = entry.StatValue;
/// score.Encrypt();                     score.Decrypt();
/// Send(score.encryptedValue);          Show(score.GetDecryptedValue(0));
/// </code>
/// </summary>
public class BaseLeaderboardScore
{
    public readonly List<int> decryptedValues = [];
    public int encryptedValue;

    /// <summary>Changes nothing where a value is missing.</summary>
    public virtual void Encrypt()
    {
        if (decryptedValues.Count > 0)
            encryptedValue = decryptedValues[0];
    }

    /// <summary>Nobody has a score below 1, so there is nothing in it.</summary>
    public virtual void Decrypt()
    {
        if (encryptedValue >= 1)
            SetDecryptedValues(encryptedValue);
    }

    /// <summary>0 for one that isn't there.</summary>
    public int GetDecryptedValue(int index) => decryptedValues.ElementAtOrDefault(index);

    protected void SetDecryptedValues(params ReadOnlySpan<int> values)
    {
        decryptedValues.Clear();
        decryptedValues.AddRange(values);
    }
}
