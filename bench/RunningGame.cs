using Bandwagon.Engine;
using BenchmarkDotNet.Attributes;
using Quillfen;

namespace Bandwagon.Bench;

/// <summary>The base of what is measured in a running game: a new player's, without a window, with its files in a folder of its own.</summary>
public abstract class RunningGame
{
    string folder = "";
    World world = null!;

    /// <summary>Called once the game is ready.</summary>
    protected abstract void Prepare();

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
        Prepare();
    }

    [GlobalCleanup]
    public void End()
    {
        SafeFile.FlushAll();
        world.Dispose();
        Directory.Delete(folder, true);
    }
}
