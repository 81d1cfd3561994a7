namespace Quillfen;

/// <summary>The rewards of a rotating offer, by their places: each has its turn before any comes again. The profile keeps it.</summary>
public sealed class ScalableRotationModel
{
    /// <summary>Still to come in this round.</summary>
    public List<int>? open;
    /// <summary>Already shown.</summary>
    public List<int>? close;

    public bool IsEmpty() => open is not { Count: > 0 } || close == null;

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
