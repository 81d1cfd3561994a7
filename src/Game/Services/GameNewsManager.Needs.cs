namespace Quillfen;

public sealed partial class GameNewsManager
{
    public bool HasUnseenNews() => false;
}
