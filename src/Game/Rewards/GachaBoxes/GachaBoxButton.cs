namespace Quillfen;

/// <summary>Leads to one of the boxes of the mode that is played.</summary>
public sealed class GachaBoxButton : BaseFeatureButton
{
    /// <summary>Its place in the config.</summary>
    public int gachaBoxIndex;

    GachaBoxConfig? m_gachaBoxConfig;

    public override void Refresh()
    {
        m_gachaBoxConfig = GachaBoxManager.instance.IsEnabled() ? GachaBoxManager.instance.GetGachaBoxConfig(gachaBoxIndex) : null;
        if (GetComponent<GachaBoxNotificationDot>() is { } notifDot)
            notifDot.gachaBoxConfig = m_gachaBoxConfig;
        Object.SetActive(m_gachaBoxConfig != null);
    }

    public override void OnClick()
    {
        if (m_gachaBoxConfig != null)
            DialogHelper.Open<GachaBoxDialog>(dialog => dialog.Populate(m_gachaBoxConfig));
    }
}
