namespace Quillfen;

/// <summary>
/// A purchase, a reset or a mode switch. Only one of them runs at a time, and it is saved whole or not at all, even if the program is killed in the middle of it:
/// <code>
/// using var purchase = Transaction.TryBegin("Purchase"); // in a step it lasts over all waits, and ends however the step ends
/// if (purchase == null || !CanBuy(item))
///     return false;
/// purchase.Commit(() => Buy(item), onSaved); // all that is paid, given and counted
/// return true;
/// </code>
/// </summary>
public sealed class Transaction : IDisposable
{
    readonly GameManager m_game;
    readonly string m_name;

    Transaction(GameManager game, string name) => (m_game, m_name) = (game, name);

    /// <summary>Null while another one runs, or while the game starts or restarts. To be disposed of when it is over.</summary>
    public static Transaction? TryBegin(string name)
    {
        var game = GameManager.instance;
        if (game.transaction == null && !game.initializing && !game.restarting)
            return game.transaction = new Transaction(game, name);
        Log.Warning($"{name} is refused: {game.transaction?.m_name ?? "a start"} isn't over.");
        return null;
    }

    /// <summary>The same for what costs something. In an event that is over nothing is sold, also to whoever was asked before its end.</summary>
    public static Transaction? TryBeginPurchase(string name) => UserEventManager.instance.IsOver() ? null : TryBegin(name);

    /// <summary>
    /// Makes the whole change and saves it at once. Ask before whether it is possible, for it can't be taken back.
    /// <paramref name="onSaved"/> is called when it is on the disk: inside this call, unless the disk refuses for now.
    /// </summary>
    public void Commit(Action change, Action? onSaved = null) => SessionManager.instance.SaveAfter(SessionManager.instance.Touch + change, onSaved);

    public void Dispose()
    {
        if (m_game.transaction == this)
            m_game.transaction = null;
    }
}
