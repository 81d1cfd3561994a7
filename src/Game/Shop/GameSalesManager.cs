namespace Quillfen;

/// <summary>Sales with a date. None is on yet.</summary>
public sealed class GameSalesManager : ManagerSingleton<GameSalesManager>
{
    public bool IsSaleActive(string saleName) => false;
}
