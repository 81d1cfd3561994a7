namespace Quillfen;

/// <summary>The rewards of a rotating offer, by their places: each has its turn before any comes again. The profile keeps it.</summary>
public sealed class ScalableRotationModel
{
    /// <summary>Still to come in this round.</summary>
    public List<int>? open;
    /// <summary>Already shown.</summary>
    public List<int>? close;

    /// <summary>The first round of so many rewards.</summary>
    public static ScalableRotationModel Of(int count) => new() { open = [.. Enumerable.Range(0, count)], close = [] };

    public bool IsEmpty() => open is not { Count: > 0 } || close == null;

    /// <summary>It is about just so many rewards. The content may have changed since it was saved.</summary>
    public bool Holds(int count) => open != null && close != null && open.Concat(close).Order().SequenceEqual(Enumerable.Range(0, count));

    /// <summary>Whose turn is next. The last of the row closes the round.</summary>
    public int Draw()
    {
        if (IsEmpty())
            Reset();
        if (open is not { Count: > 0 })
        {
            Log.Warning("Empty open list in rotation model");
            return 0;
        }
        var position = Math.Max(0, Math.Min((int)(Chance.Roll() * (open.Count - 1)), open.Count - 2));
        var reward = open[position];
        MarkCurrentRewardIndexAsUsed(position);
        return reward;
    }

    /// <summary>The next round begins, in the order in which the last one went.</summary>
    public void Reset() => (open, close) = ([.. close ?? []], []);

    /// <summary>Takes a place in <see cref="open"/>, not the reward that stands there.</summary>
    public void MarkCurrentRewardIndexAsUsed(int currentRewardIndex)
    {
        if (open == null || currentRewardIndex < 0 || currentRewardIndex >= open.Count)
        {
            Log.Warning($"Reward index {currentRewardIndex} is not contained in open list");
            return;
        }
        (close ??= []).Add(open[currentRewardIndex]);
        open.RemoveAt(currentRewardIndex);
    }
}
