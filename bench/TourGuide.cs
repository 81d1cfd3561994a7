using System.Diagnostics;
using Bandwagon.Engine;
using Quillfen;
using SDL;
using Steps = System.Collections.Generic.IEnumerator<Bandwagon.Engine.Wait>;

namespace Bandwagon.Bench;

/// <summary>
/// Shows every page, every section of the shop and every dialog of the running program once, then the same of a live event, and writes the slowest frame of
/// each beside its name. It stays in the event, and hides the window in the end.
/// </summary>
internal sealed class TourGuide : Component
{
    /// <summary>Long enough for a page to glide and a dialog to spring in.</summary>
    private const float Stay = 0.6f;

    /// <summary>Long enough for the game to put itself in order.</summary>
    private const float Rest = 12;

    private string _place = "";
    private double _before;
    private double _slowest;

    public static void Begin(LogEntry entry)
    {
        if (entry.Message == "Ready to play.")
            MainThread.Post(() => new SceneObject("tour") { Persists = true }.AddComponent<TourGuide>());
    }

    protected override void OnStart() => StartStep(Guide());

    /// <summary>From here to here it is one frame, whoever else moves in it.</summary>
    protected override void Update()
    {
        var now = ThreadTime.Now;
        _slowest = Math.Max(_slowest, now - _before);
        _before = now;
    }

    private Steps Guide()
    {
        yield return Wait.RealSeconds(2);
        DialogManager.instance.CloseAllActiveDialogs();
        yield return Wait.RealSeconds(1);
        yield return StartStep(VisitPages());
        DialogGrid.instance.ShowDialog<ShopDialog>(false, null);
        foreach (var banner in ShopDialog.instance.Object.GetComponentsInChildren<ShopGroupGridItem>().ToArray())
        {
            if (banner.IsOpen())
                banner.OnClick();
            yield return StartStep(Watch(banner.config.purchaseType + "PurchaseDialog", banner.OnClick));
            banner.OnClick();
        }
        yield return StartStep(VisitDialogs(areOfEvent: false));
        yield return StartStep(EnterEvent());
        yield return StartStep(VisitPages());
        yield return StartStep(VisitDialogs(areOfEvent: true));
        DialogGrid.instance.ShowDialog<InvestmentsDialog>(false, null);
        yield return Wait.RealSeconds(Rest);
        Tell("rested");
        yield return Wait.RealSeconds(Tour.Watched + 1);
        HideWindow();
        Tell("hidden");
    }

    private Steps EnterEvent()
    {
        var clock = Stopwatch.StartNew();
        yield return GameManager.instance.StartStep(GameManager.instance.SwitchModeToUserEvent(SampleEvent.GetRun().name));
        if (GameManager.instance.gameMode != GameMode.UserEvent)
            throw new InvalidOperationException("The event stayed closed.");
        Tell(FormattableString.Invariant($"entered {clock.Elapsed.TotalSeconds:0.00}"));
        _place = ",event";
        yield return Wait.RealSeconds(2);
        CloseAll();
        yield return Wait.RealSeconds(1);
    }

    private Steps VisitPages()
    {
        var grid = DialogGrid.instance;
        // The guide's own code is compiled with its first steps, so the page in view comes twice; the later time counts.
        foreach (var i in Enumerable.Range(0, grid.dialogs.Length).Prepend(grid.GetSelectedIndex()))
            yield return StartStep(Watch(grid.dialogs[i]!.RootComponent<BaseDialog>()!.GetType().Name, () => grid.ShowIndex(i, true, null)));
        CloseAll();
        yield return Wait.RealSeconds(0.3f);
    }

    private Steps VisitDialogs(bool areOfEvent)
    {
        foreach (var dialog in DialogSamples.all.Where(type => type != typeof(GalleryShopDialog) && DialogSamples.BelongsToEvent(type) == areOfEvent))
        {
            yield return StartStep(Watch(dialog.Name, () => DialogSamples.Open(dialog)));
            CloseAll();
            yield return Wait.RealSeconds(0.3f);
        }
    }

    private Steps Watch(string screen, Action show)
    {
        World.Current.Input.Post(new InputEvent(InputKind.PointerMove)); // Else the game would think that nobody plays.
        yield return Wait.Frame; // What the guide itself has done until here isn't the game's work.
        _slowest = 0;
        show();
        yield return Wait.RealSeconds(Stay);
        Tell(FormattableString.Invariant($"{screen}{_place} {_slowest * 1000:0.00}"));
    }

    private static void Tell(string what) => Console.Error.WriteLine(Tour.Mark + what);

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
