using BenchmarkDotNet.Attributes;
using Quillfen;

namespace Bandwagon.Bench;

/// <summary>The stats of a running game: read every frame by every row on the screen, and changed by effects.</summary>
public class StatBench : RunningGame
{
    readonly GameplayStat stat = new("bench", 1_000_000);
    readonly Dictionary<string, object?> options = new() { ["percent"] = 5L };

    protected override void Prepare()
    {
        for (var i = 0; i < 20; i++)
            stat.AddMultiplier(new GameplayStatModifier("bench", 100 * i));
    }

    [Benchmark]
    public Quillfen.BigInteger ReadUnchanged() => GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_CLICK_BONUS);

    [Benchmark]
    public Quillfen.BigInteger RecomputeWith20Modifiers()
    {
        stat.ModifyBase(0);
        return stat.statValue;
    }

    [Benchmark]
    public void ApplyAndRemoveEffect() =>
        EffectManager.instance.RemoveEffect(EffectManager.instance.ApplyEffect("TapPercentageBonusEffect", options, "bench", 1));
}
