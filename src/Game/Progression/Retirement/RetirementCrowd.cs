namespace Quillfen;

/// <summary>The candidate says goodbye to those who would come along. The more it is worth, the fuller the square.</summary>
public sealed class RetirementCrowd : Component
{
    /// <summary>Nobody comes to a party alone.</summary>
    const int FIRST = 3;

    /// <summary>So many people come as long as the square isn't full.</summary>
    public int fullSquare = 54;
    public Animator animator = null!;

    /// <summary>Where the candidate stands.</summary>
    public SceneObject candidate = null!;

    /// <summary>Says goodbye while nobody runs.</summary>
    public Template standIn = null!;
    public Crowd people = null!;
    public SceneObject confetti = null!;
    public SceneObject gains = null!;

    /// <summary>Those who wait, and how many make a retirement worth it.</summary>
    public void Populate(BigInteger followers, BigInteger worthwhile)
    {
        var isFull = followers >= worthwhile && followers > 0;
        people.Most = isFull || followers <= 0 ? 0 : BigInteger.ToInt32(followers * fullSquare / worthwhile) + FIRST;
        people.Object.SetActive(followers > 0);
        gains.SetActive(followers > 0);
        confetti.SetActive(isFull);
        var figure = CandidateDialog.BuildLookalike(candidate) ?? standIn.Build<Figure>(candidate);
        figure.Face = followers > 0 ? "happy" : ""; // Whoever it is, this is a party.
    }

    public void Fidget() => animator.SetTrigger("Fidget");
}
