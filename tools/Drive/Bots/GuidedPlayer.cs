using System.Numerics;
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>
/// Somebody who knows nothing and does as the game shows: taps away what the narrator says, taps where the hand points, and says yes when asked. It only
/// uses the pointer.
/// </summary>
/// <param name="game">The game to play.</param>
/// <param name="wordsASecond">How fast it reads what the narrator says.</param>
public sealed class GuidedPlayer(HeadlessGame game, double wordsASecond = 4)
{
    /// <summary>From one tap to the next.</summary>
    private const double TapPause = 0.3;

    private string _read = "";
    private DateTime _readAt;

    /// <summary>Told of each page, hand and question that is new, before the answer.</summary>
    public Action<string>? OnSight { get; set; }

    /// <summary>The longest time in which there was nothing to tap, in seconds.</summary>
    public double LongestWait { get; private set; }

    /// <summary>Where the hand's finger points, if there is a hand.</summary>
    public Vector2? Finger => FindFinger(game.World.Roots);

    /// <summary>Plays until something has happened; throws if it doesn't, or if there is nothing to tap for too long.</summary>
    public void PlayUntil(Func<bool> hasHappened, double atMost = 600, double patience = 20)
    {
        var end = game.Now.AddSeconds(atMost);
        for (var lastTap = game.Now; !hasHappened(); game.Wait(TapPause))
        {
            if (Act())
                lastTap = game.Now;
            LongestWait = Math.Max(LongestWait, (game.Now - lastTap).TotalSeconds);
            if (game.Now > end || (game.Now - lastTap).TotalSeconds > patience)
                throw new InvalidOperationException($"Nobody told what to do next. The last thing was: {_read}");
        }
    }

    /// <summary>Does the next thing, if there is one.</summary>
    public bool Act()
    {
        var isOnPage = !DialogManager.instance.TryGetActiveDialog(out var dialog);
        if (dialog is AnnouncementDialog narrator)
            return Listen(narrator);
        if (FindFinger(isOnPage ? game.World.Roots : [dialog!.dialogRoot]) is { } finger)
            return Follow(finger, isOnPage ? DialogGrid.instance.GetSelectedDialog()! : dialog!);
        return !isOnPage && Answer(dialog!);
    }

    /// <summary>A hand on a page that is out of view points nobody anywhere, nor does one that has still to come.</summary>
    private Vector2? FindFinger(IEnumerable<SceneObject> among) =>
        among.SelectMany(o => o.GetComponentsInChildren<Animator>()).Where(o => o.Object.Name.StartsWith("TutorialPointer", StringComparison.Ordinal)
                && o.GetComponent<Group>() is not { Alpha: 0 })
            .Select(hand => new Vector2(hand.Object.StageRect.MidX, hand.Object.StageRect.MidY))
            .Where(finger => finger.X >= 0 && finger.X <= game.World.StageSize.X).Select(finger => (Vector2?)finger).FirstOrDefault();

    private bool Follow(Vector2 finger, BaseDialog screen)
    {
        See("hand on " + screen.GetType().Name);
        game.Tap(finger);
        return true;
    }

    private bool Listen(AnnouncementDialog narrator)
    {
        var words = narrator.messageLabel.Value;
        if (See(words))
            _readAt = game.Now.AddSeconds(words.Split(' ').Length / wordsASecond);
        if (game.Now >= _readAt)
            game.Tap(game.World.StageSize / 2);
        return true;
    }

    private bool Answer(BaseDialog dialog)
    {
        See(dialog.GetType().Name);
        if (dialog is ConfirmDialog { acceptButton.IsInteractable: true })
            game.Answer("acceptButton");
        else
            game.CloseDialog();
        return true;
    }

    private bool See(string sight)
    {
        if (sight == _read)
            return false;
        _read = sight;
        OnSight?.Invoke(sight);
        return true;
    }
}
