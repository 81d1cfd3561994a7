using Bandwagon.Drive;
using BenchmarkDotNet.Attributes;

namespace Bandwagon.Bench;

/// <summary>The base of what is measured in a running game of a new player.</summary>
public abstract class RunningGame
{
    HeadlessGame game = null!;

    /// <summary>Called once the game is ready.</summary>
    protected abstract void Prepare();

    [GlobalSetup]
    public void Start()
    {
        game = new HeadlessGame().Start();
        Prepare();
    }

    [GlobalCleanup]
    public void End() => game.Dispose();
}
