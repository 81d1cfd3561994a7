/*
 * Takes calls to pause and unpause, which change nothing.
 */
namespace Quillfen;

public sealed class IdleManager : ManagerSingleton<IdleManager>
{
    public void Pause()
    {
    }

    public void Unpause()
    {
    }
}
