using Bandwagon.Engine;
using Xunit;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Quillfen.Tests;

/// <summary>The real game without a window, with saves in a folder of its own and a clock that tests move.</summary>
public sealed class TestGame : IDisposable
{
    readonly string m_folder = Directory.CreateTempSubdirectory("bandwagon-").FullName;
    DateTime m_now = new(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    public TestGame()
    {
        DataFolder.Use(m_folder);
        GameTime.UtcSource = () => m_now;
        Log.Clear();
        Open();
    }

    public World world { get; private set; } = null!;
    public string folder => m_folder;

    /// <summary>Error lines since the start.</summary>
    public static IEnumerable<string> Errors => Log.Entries.Where(e => e.Kind is LogKind.Error or LogKind.Exception).Select(e => e.Message + e.Stack);

    /// <summary>Starts up, presses the start button if there is one, and plays until the game is ready.</summary>
    public TestGame Start()
    {
        for (var frame = 0; frame < 10_000 && !GameManager.instance.initialized; frame++)
        {
            if (frame > 500)
                Thread.Sleep(1); // Sounds are read beside the game, on a busy machine for longer than it needs to start.
            Advance(0.01);
            if (GameManager.instance.waitingForStart)
                UIManager.instance.HideStartMenu();
        }
        Assert.True(GameManager.instance.initialized, "The game didn't start:\n" + string.Join('\n', Log.Entries.Select(e => e.Message)));
        // The first frame of play pays for the time away.
        Advance(0.01);
        return this;
    }

    public void Advance(double seconds)
    {
        m_now = m_now.AddSeconds(seconds);
        // Workers and the disk have as much time as they need, however fast the clock runs.
        SpinWait.SpinUntil(() => !MainThread.IsWorking, TimeSpan.FromSeconds(10));
        SafeFile.FlushAll();
        world.Advance(seconds);
    }

    /// <summary>Plays so many seconds at 20 frames each.</summary>
    public void Play(double seconds)
    {
        for (var frames = (int)Math.Ceiling(seconds * 20); frames > 0; frames--)
            Advance(0.05);
    }

    /// <summary>Ends the program without warning, as a power cut would, and starts it anew after some time.</summary>
    public TestGame Restart(double secondsAway = 0, bool quit = false)
    {
        if (quit)
            world.Quit();
        SafeFile.FlushAll();
        world.Dispose();
        m_now = m_now.AddSeconds(secondsAway);
        Open();
        return this;
    }

    public void Dispose()
    {
        SafeFile.FlushAll();
        world.Dispose();
        GameTime.UtcSource = () => DateTime.UtcNow;
        GameTime.ReadUtc();
        Directory.Delete(m_folder, true);
    }

    void Open()
    {
        world = new World();
        Scenes.Register(world);
        world.LoadScene(Scenes.Main);
    }
}
