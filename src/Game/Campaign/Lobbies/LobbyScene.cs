namespace Quillfen;

/// <summary>
/// The picture in a lobby's row: its badge while nobody works there, which beckons once there is money for it; then its worker, who is glad about new
/// colleagues, gets to work now and then, and otherwise keeps still: the rows are there to be read. The states are those of the animation lobby_scene.
/// </summary>
public sealed class LobbyScene : Component, IStateHook
{
    public Figure worker = null!;

    void IStateHook.OnStateEnter(Animator animator, string state)
    {
        worker.Object.SetActive(state is not ("Vacant" or "Beckoning"));
        worker.Rests = state != "Idle";
        if (state == "Purchase")
            worker.Play("click");
        else if (state == "Milestone")
            worker.Play("rankup");
    }

    void IStateHook.OnStateExit(Animator animator, string state)
    {
    }
}
