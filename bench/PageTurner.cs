using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Bench;

/// <summary>Turns the running program to one page and stays there.</summary>
internal static class PageTurner
{
    /// <summary>Names the page.</summary>
    public const string Variable = "BANDWAGON_BENCH_PAGE";

    private static string Page => Environment.GetEnvironmentVariable(Variable) ?? "";

    public static bool IsCalled => Page != "";

    public static void Begin(LogEntry entry)
    {
        if (entry.Message == "Ready to play.")
            MainThread.Post(Turn);
    }

    private static void Turn()
    {
        DialogManager.instance.CloseAllActiveDialogs();
        var grid = DialogGrid.instance;
        grid.ShowIndex(Array.FindIndex(grid.dialogs, page => page?.Name == Page), false, null);
    }
}
