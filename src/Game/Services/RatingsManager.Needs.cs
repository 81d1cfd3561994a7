namespace Quillfen;

/// <summary>Asks players at a calm moment what they think of the game. It doesn't ask yet.</summary>
public sealed partial class RatingsManager : ManagerSingleton<RatingsManager>
{
    public void RequestRatingFlow(string origin)
    {
    }
}
