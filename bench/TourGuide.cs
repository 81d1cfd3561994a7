using System.Reflection;
using Bandwagon.Engine;
using Quillfen;
using SDL;
using Steps = System.Collections.Generic.IEnumerator<Bandwagon.Engine.Wait>;

namespace Bandwagon.Bench;

/// <summary>
/// Shows every page and every dialog of the running program once, and writes the slowest frame of each beside its name. Then it hides the window.
/// It works inside the game, where this assembly has nothing but the game's own to lean on.
/// </summary>
internal sealed class TourGuide : Component
{
    /// <summary>Long enough for a page to glide and a dialog to spring in.</summary>
    private const float Stay = 0.6f;

    private double _slowest;

    public static void Begin(LogEntry entry)
    {
        if (entry.Message == "Ready to play.")
            MainThread.Post(() => new SceneObject("tour").AddComponent<TourGuide>());
    }

    protected override void OnStart() => StartStep(Guide());

    protected override void Update() => _slowest = Math.Max(_slowest, Desktop.FrameSeconds);

    private Steps Guide()
    {
        yield return Wait.RealSeconds(2);
        DialogManager.instance.CloseAllActiveDialogs();
        yield return Wait.RealSeconds(1);
        var grid = DialogGrid.instance;
        var pages = grid.dialogs.Select(page => page!.RootComponent<BaseDialog>()!.GetType()).ToArray();
        for (var i = 0; i < pages.Length; i++)
            yield return StartStep(Watch(pages[i], () => grid.ShowIndex(i, true, null)));
        foreach (var dialog in Dialogs().Except(pages))
        {
            yield return StartStep(Watch(dialog, () => Open(dialog)));
            CloseAll();
            yield return Wait.RealSeconds(0.3f);
        }
        Console.Error.WriteLine(Tour.Mark + "end");
        HideWindow();
    }

    private Steps Watch(Type screen, Action show)
    {
        _slowest = 0;
        show();
        yield return Wait.RealSeconds(Stay);
        Console.Error.WriteLine(FormattableString.Invariant($"{Tour.Mark}{screen.Name} {_slowest * 1000:0.00}"));
    }

    private static IEnumerable<Type> Dialogs() => typeof(BaseDialog).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(BaseDialog)) && !type.IsAbstract && DialogManager.instance.GetDialogTemplate(type.Name) is not null);

    /// <summary>Filled as far as that needs nothing from its caller.</summary>
    private static void Open(Type type)
    {
        var stack = typeof(DialogManager).GetMethod(nameof(DialogManager.StackDialog))!.MakeGenericMethod(type);
        var dialog = (BaseDialog)stack.Invoke(DialogManager.instance, [false])!;
        if (type.GetMethod("Populate", Type.EmptyTypes)?.Invoke(dialog, null) is Steps steps)
            dialog.StartStep(steps);
    }

    private static void CloseAll()
    {
        while (DialogManager.instance.TryGetActiveDialog(out var dialog))
        {
            dialog.DisableClose(false);
            dialog.Close();
        }
    }

    private static unsafe void HideWindow()
    {
        using var windows = SDL3.SDL_GetWindows()!;
        SDL3.SDL_HideWindow(windows[0]);
    }
}
