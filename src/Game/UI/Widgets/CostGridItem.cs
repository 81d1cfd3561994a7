namespace Quillfen;

/// <summary>A price, in one colour when the player can pay it and in another when not.</summary>
public sealed class CostGridItem : IconAndLabelBehaviour
{
    public bool useColors;
    public SKColor notEnoughColor;
    public SKColor enoughColor;

    CostConfig? m_costConfig;

    public void Populate(CostConfig? costConfig, int count)
    {
        m_costConfig = costConfig;
        if (costConfig != null)
            iconSprite = CostHelper.GetCostIcon(costConfig);
        Refresh(count);
    }

    /// <summary>The price of so many.</summary>
    public void Refresh(int count)
    {
        if (m_costConfig == null)
            return;
        labelText = CostHelper.LocalizeCostAmount(m_costConfig, count) ?? "";
        if (useColors)
            labelColor = CostHelper.CanCoverCost(m_costConfig, count) ? enoughColor : notEnoughColor;
    }

    /// <summary>What it is, and how much of it the player has.</summary>
    public void OnClick()
    {
        var held = new Dictionary<string, string> { ["amount"] = CostHelper.LocalizeHeldAmount(m_costConfig) };
        ToolTipManager.instance.ShowToolTip(Object,
            $"<b>{CostHelper.LocalizeCostName(m_costConfig, plural: true)}</b>\n{LocalizationManager.instance.GetText("cost_held", held)}", ToolTipAlignment.Top);
    }
}
