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
    public Vector2? Finger =>
        game.World.Roots.SelectMany(root => root.GetComponentsInChildren<Animator>()).FirstOrDefault(o => o.Object.Name.StartsWith("TutorialPointer", StringComparison.Ordinal)) is { } hand
            ? new Vector2(hand.Object.StageRect.MidX, hand.Object.StageRect.MidY)
            : null;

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
        if (DialogManager.instance.TryGetActiveDialog(out var dialog))
            return dialog is AnnouncementDialog narrator ? Listen(narrator) : Answer(dialog);
        if (Finger is not { } finger)
            return false;
        See("hand on " + DialogGrid.instance.GetSelectedDialog()!.GetType().Name);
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
        game.Answer(dialog is ConfirmDialog ? "acceptButton" : "closeButton");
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
