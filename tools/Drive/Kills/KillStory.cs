namespace Bandwagon.Drive;

/// <summary>Something that must happen whole or not at all, however often the program is killed meanwhile.</summary>
/// <param name="Name">For the command line.</param>
/// <param name="Prepare">What a new player has done before, with the game open.</param>
/// <param name="Steps">What the player does. After each of them there is a state of its own.</param>
public sealed record KillStory(string Name, Action<HeadlessGame> Prepare, params Action<HeadlessGame>[] Steps)
{
    /// <summary>The first step opens the program.</summary>
    public bool BeginsClosed { get; init; }

    /// <summary>So many seconds after a start, all that was owed has come.</summary>
    public double Settled { get; init; } = 3;

    /// <summary>Its player is led by the tutorials, through many small states. Only the last one has to be the same.</summary>
    public bool IsGuided { get; init; }
}
