namespace Quillfen;

/// <summary>News of the game. There is none yet, so none waits to be read.</summary>
public sealed partial class GameNewsManager : ManagerSingleton<GameNewsManager>
{
    /// <summary>Who begins anew has read today's paper already.</summary>
    public void MarkNewsAsSeen()
    {
    }
}
