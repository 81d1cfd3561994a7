using System.Numerics;
using Bandwagon.Engine;
using Quillfen;
using SkiaSharp;

namespace Bandwagon.Drive;

/// <summary>Dialogs, pages and pictures of them.</summary>
public partial class HeadlessGame
{
    /// <summary>Classes of the open dialogs: first the one in front, then those that show or wait behind it.</summary>
    public string[] Dialogs => [.. OpenDialogs.Select(dialog => dialog.GetType().Name)];

    /// <summary>The class of the page in view.</summary>
    public string Page => DialogGrid.instance.GetSelectedDialog() is { } page ? page.GetType().Name : "";

    /// <summary>Classes of all pages, from left to right.</summary>
    public string[] Pages => [.. AllPages.Select(page => page.GetType().Name)];

    /// <summary>
    /// The game speaks a language of long words with accents, made from the English texts. What is on the screen already may keep its words until it
    /// is filled again.
    /// </summary>
    public bool HasLongWords { get => LongWords.areSpoken; set => LongWords.areSpoken = value; }

    /// <summary>Texts of the dialog in front, or of the whole stage, that don't fit where they stand, each with what is wrong.</summary>
    public string[] Misfits()
    {
        Shot().Dispose();
        return [.. LayoutCheck.Misfits(DialogManager.instance.TryGetActiveDialog(out var dialog) ? [dialog.dialogRoot] : World.Roots)];
    }

    /// <summary>The open dialog of this class.</summary>
    public T Dialog<T>() where T : BaseDialog => OpenDialogs.OfType<T>().FirstOrDefault()
        ?? throw new InvalidOperationException($"No {typeof(T).Name} is open, only: {string.Join(", ", Dialogs)}.");

    /// <summary>Taps a button of the dialog in front, by its name or the words on it: <c>Answer("OK")</c>.</summary>
    public void Answer(string button) => Tap(Reach(button, [FrontDialog.dialogRoot]));

    /// <summary>Closes the dialog in front without an answer, as its cross does.</summary>
    public void CloseDialog()
    {
        var dialog = FrontDialog;
        dialog.OnCloseButtonClick();
        RunFrame();
        if (dialog != null)
            throw new InvalidOperationException($"{dialog.GetType().Name} doesn't close.");
    }

    /// <summary>Closes all dialogs, also those that come when others close.</summary>
    public void CloseDialogs()
    {
        for (var i = 0; i < 100 && DialogManager.instance.HasActiveDialog(); i++)
            CloseDialog();
    }

    /// <summary>Enters the live event that is open, and waits until it can be played. Another one, if it is named, is entered in its next week.</summary>
    public void EnterEvent(string? name = null)
    {
        while (name != null && UserEventManager.instance.GetEligibleTemplateName(true) != name)
        {
            var next = UserEventManager.instance.scheduleConfigsByName.Values.Where(run => run.templateName == name && run.GetTimeLeftToStart() > 0)
                .MinBy(run => run.GetTimeLeftToStart()) ?? throw new InvalidOperationException($"There is no event {name}.");
            Away(next.GetTimeLeftToStart());
        }
        var open = UserEventManager.instance.GetEligibleScheduleName();
        if (open == null || !UserEventManager.instance.CanActivateEvent(open))
            throw new InvalidOperationException("No event is open to this player.");
        SwitchMode(GameManager.instance.SwitchModeToUserEvent(open), GameMode.UserEvent);
    }

    public void LeaveEvent() => SwitchMode(GameManager.instance.SwitchModeToDefault(), GameMode.Default);

    /// <summary>Turns to a page by its tab. It is named by its class, with or without "Dialog", or by the word on the tab.</summary>
    public void ShowPage(string name)
    {
        var tabs = NavigationPanel.instance.Object.GetComponentsInChildren<NavigationGridItem>(includeInactive: true).ToArray();
        bool IsMeant(string word) => word.Equals(name, StringComparison.OrdinalIgnoreCase);
        bool SaysSo(NavigationGridItem tab) => tab.Object.GetComponentInChildren<Text>(includeInactive: true) is { } label && IsMeant(label.Words);
        var page = Array.FindIndex(Pages, page => IsMeant(page) || IsMeant(page.Replace("Dialog", "")));
        var tab = Array.Find(tabs, tab => page >= 0 ? tab.index == page : SaysSo(tab));
        if (tab == null)
            throw new ArgumentException($"There is no page {name}, only: {string.Join(", ", Pages)}.");
        Tap(Reach(nameof(tab.button), [tab.Object]));
        Wait(1);
    }

    /// <summary>The stage as a window of this size would show it.</summary>
    public SKImage Shot(int width = 540, int height = 960)
    {
        var usual = World.StageSize;
        Resize(StageOf(width, height));
        RunFrame();
        var image = Screenshot.Take(World, width);
        if (World.StageSize != usual)
        {
            Resize(usual);
            RunFrame();
        }
        return image;
    }

    /// <summary>Several pictures beside each other, so many seconds apart, to look at movement.</summary>
    public SKImage Frames(int count, double seconds, int width = 270)
    {
        var pictures = new List<SKImage>();
        for (var i = 0; i < count; i++)
        {
            if (i > 0)
                Wait(seconds);
            pictures.Add(Screenshot.Take(World, width));
        }
        return SideBySide(pictures);
    }

    /// <summary>In the gallery: lets another of its players look at the dialogs.</summary>
    public HeadlessGame ChoosePlayer(string player)
    {
        GalleryPlayer.Choose(player);
        return Wait(1).WaitUntil(GameManager.IsReady);
    }

    /// <summary>
    /// Every dialog of the game with sample data, each with all its tabs: first in English, then in long words. In the gallery's scene there is a player
    /// who has something to show in them. With an event they look as they do to somebody who plays it.
    /// </summary>
    public IEnumerable<(string Dialog, SKImage Pictures)> Album(int width = 540, int height = 960, string? inEvent = null, IEnumerable<string>? dialogs = null)
    {
        SampleEvent.chosen = inEvent ?? SampleEvent.chosen;
        var usual = HasLongWords;
        var names = dialogs?.ToArray() ?? [];
        foreach (var dialog in DialogSamples.all.Where(dialog => names.Length == 0 || names.Contains(dialog.Name)))
        {
            var pictures = new List<SKImage>();
            foreach (var hasLongWords in new[] { false, true })
            {
                HasLongWords = hasLongWords;
                if (inEvent == null)
                    DialogSamples.Open(dialog);
                else
                    DialogSamples.OpenInEvent(dialog);
                Wait(3);
                pictures.Add(Shot(width, height));
                foreach (var tab in FrontDialog.dialogRoot.GetComponentsInChildren<Tab>().Where(tab => !tab.IsOn).ToArray())
                {
                    tab.Click();
                    Wait(1);
                    pictures.Add(Shot(width, height));
                }
                CloseDialogs();
            }
            yield return (dialog.Name, SideBySide(pictures));
        }
        HasLongWords = usual;
    }

    private static IEnumerable<BaseDialog> AllPages =>
        DialogGrid.instance.scrollRectSnap!.Content!.Children.Select(page => page.GetComponent<BaseDialog>()).OfType<BaseDialog>();

    private static IEnumerable<BaseDialog> OpenDialogs => DialogManager.instance.m_dialogPanel!
        .GetComponentsInChildren<BaseDialog>(includeInactive: true)
        .Where(dialog => dialog is not NewShopDialog) // That is a part of one.
        .OrderBy(dialog => DialogManager.instance.IsActiveDialog(dialog) ? 0 : dialog.IsActive ? 1 : 2);

    private static BaseDialog FrontDialog =>
        DialogManager.instance.TryGetActiveDialog(out var dialog) ? dialog : throw new InvalidOperationException("No dialog is open.");

    private static SKImage SideBySide(List<SKImage> pictures)
    {
        const int Gap = 4;
        var (width, height) = (pictures[0].Width + Gap, pictures[0].Height);
        using var strip = SKSurface.Create(new SKImageInfo((pictures.Count * width) - Gap, height));
        strip.Canvas.Clear(SKColors.White);
        for (var i = 0; i < pictures.Count; i++)
        {
            strip.Canvas.DrawImage(pictures[i], i * width, 0, SKSamplingOptions.Default);
            pictures[i].Dispose();
        }
        return strip.Snapshot();
    }

    /// <summary>Pages make room for each other in the first frame, and what stands around them follows in the next.</summary>
    private void Resize(Vector2 stage)
    {
        if (World.StageSize == stage)
            return;
        World.StageSize = stage;
        RunFrame();
    }

    private static Vector2 StageOf(int width, int height) => StageFit.Of(new Vector2(width, height));

    private void SwitchMode(IEnumerator<Wait> steps, GameMode mode)
    {
        GameManager.instance.StartStep(steps);
        WaitUntil(() => !GameManager.instance.restarting && GameManager.instance.gameMode == mode);
    }
}
