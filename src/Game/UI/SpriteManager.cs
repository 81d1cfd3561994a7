namespace Quillfen;

public sealed class SpriteManager : ManagerSingleton<SpriteManager>
{
    public void UpdateCSV(string table)
    {
    }
}
