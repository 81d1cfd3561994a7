namespace Quillfen;

/// <summary>From which candidate levels on the button of the event sales shows and works.</summary>
public sealed class UserEventSalesButtonConfig
{
    public int levelToShow;
    public int levelToUnlock;
    public GameMode gameMode;
    public List<Parameters>? prereqs;
}
