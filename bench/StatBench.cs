using Bandwagon.Engine;
using BenchmarkDotNet.Attributes;
using Quillfen;

namespace Bandwagon.Bench;

/// <summary>The stats of a running game: read every frame by every row on the screen, and changed by effects.</summary>
public class StatBench
{
    readonly GameplayStat stat = new("bench", 1_000_000);
    readonly Dictionary<string, object?> options = new() { ["percent"] = 5L };
    string folder = "";
    World world = null!;

    [GlobalSetup]
    public void Start()
    {
        folder = Directory.CreateTempSubdirectory("bandwagon-bench-").FullName;
        DataFolder.Use(folder);
        world = new World();
        Scenes.Register(world);
        world.LoadScene(Scenes.Main);
        while (!GameManager.instance.initialized)
        {
            world.Advance(0.01);
            if (GameManager.instance.waitingForStart)
                UIManager.instance.HideStartMenu();
        }
        for (var i = 0; i < 20; i++)
            stat.AddMultiplier(new GameplayStatModifier("bench", 100 * i));
    }

    [GlobalCleanup]
    public void End()
    {
        SafeFile.FlushAll();
        world.Dispose();
        Directory.Delete(folder, true);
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
