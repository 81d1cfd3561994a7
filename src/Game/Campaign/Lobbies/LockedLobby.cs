namespace Quillfen;

/// <summary>Lies over the row of a lobby that a beginner can't have yet, and says what opens it.</summary>
public sealed class LockedLobby : Component
{
    public Image icon = null!;
    public Text nameLabel = null!;
    public Text reasonLabel = null!;

    public void Populate(string investmentName)
    {
        var key = "lobby_locked_" + investmentName;
        icon.Sprite = SpriteManager.instance.GetInvestmentIcon(investmentName);
        nameLabel.Value = InvestmentManager.instance.GetLocalizedName(investmentName).ToUpperInvariant();
        reasonLabel.Value = LocalizationManager.instance.HasText(key) ? LocalizationManager.instance.GetText(key) : "";
    }
}
