using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Bench;

/// <summary>Turns the running program to one page and stays there, without the windows that greet the player.</summary>
internal sealed class PageTurner : Component
{
    /// <summary>Names the page.</summary>
    public const string Variable = "BANDWAGON_BENCH_PAGE";

    /// <summary>Seconds after which nothing more greets.</summary>
    private const float Greeted = 4;

    private float _left = Greeted;

    private static string Page => Environment.GetEnvironmentVariable(Variable) ?? "";

    public static bool IsCalled => Page != "";

    public static void Begin(LogEntry entry)
    {
        if (entry.Message == "Ready to play.")
            MainThread.Post(() => new SceneObject("turner") { Persists = true }.AddComponent<PageTurner>());
    }

    protected override void OnStart()
    {
        var grid = DialogGrid.instance;
        grid.ShowIndex(Array.FindIndex(grid.dialogs, page => page?.Name == Page), false, null);
    }

    protected override void Update()
    {
        DialogManager.instance.CloseAllActiveDialogs();
        _left -= GameTime.RealDelta;
        if (_left < 0)
            Object.Destroy();
    }
}
