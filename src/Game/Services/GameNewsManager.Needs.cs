namespace Quillfen;

public sealed partial class GameNewsManager
{
    public bool initialized => false;

    public bool HasUnseenNews() => false;
}
