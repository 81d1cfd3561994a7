namespace Quillfen;

/// <summary>
/// When the player comes back from buying an upgrade, the lobbies that it helps cheer one after the other.
/// </summary>
public sealed partial class InvestmentGridItem
{
    /// <summary>Seconds from the page's arrival to the first row, and from row to row.</summary>
    const float CHEER_DELAY = 0.35f;
    const float CHEER_STEP = 0.12f;

    UpgradeItemConfig? m_newUpgrade;
    float m_cheerTimer;

    void OnUpgradePurchased(UpgradeItemConfig upgrade)
    {
        if (investmentConfig == null || UpgradeManager.instance.GetAppliedEffect(upgrade.name) is not { } effect || !IsAboutLobbies(effect)
            || lobbies.GetInvestmentAmount(investmentName) < 1 || !effect.TargetsInvestment(investmentName, investmentConfig.alignment))
            return;
        m_newUpgrade = upgrade;
        m_cheerTimer = 0;
    }

    void CheerUpgrade()
    {
        if (m_newUpgrade == null || !UIManager.instance.IsDialogDisplayedInGrid(InvestmentsDialog.instance))
            return;
        m_cheerTimer += GameTime.Delta;
        if (m_cheerTimer < CHEER_DELAY + Object.SiblingIndex * CHEER_STEP)
            return;
        // What helps all is named once, on top.
        if (Object.SiblingIndex == 0 || UpgradeManager.instance.GetAppliedEffect(m_newUpgrade.name)?.GetOptionInvestments() != null)
        {
            rankupDescriptionLabel.Value = LocalizationManager.instance.GetText("upgrade_title_" + m_newUpgrade.name).ToUpperInvariant();
            rankupAnimation.Play("Rankup animation");
        }
        m_newUpgrade = null;
        BringPfxToFront();
        PFXManager.instance.Play("moneyburst_pfx", pfxHolder);
        Trigger(AnimatorParameterNames.MILESTONE);
        m_productionLabelTimer = PRODUCTION_LABEL_INTERVAL;
    }

    /// <summary>Others, such as those of taps, have neither option.</summary>
    static bool IsAboutLobbies(BaseEffect effect) => effect.GetOptionInvestments() != null || effect.GetOptionAlignment() != "";
}
