namespace Quillfen;

/// <summary>The candidate of the running campaign.</summary>
public sealed class CandidateModel : BaseModel, ICloneable
{
    public string? alignment;
    public string? gender;
    /// <summary>One more for each election won.</summary>
    public int level;
    /// <summary>Towards the goal of the current election.</summary>
    public BigInteger progress;

    // Texts and amounts never change, so a copy of the fields shares nothing.
    public CandidateModel Clone() => (CandidateModel)MemberwiseClone();

    object ICloneable.Clone() => Clone();
}
