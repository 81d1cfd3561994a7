namespace Quillfen;

/// <summary>A trophy in the list. A secret one keeps everything but its name to itself until it is won.</summary>
public sealed class TrophiesGridItem : GoalGridItem
{
    public Image trophyIcon = null!;
    public Text trophyName = null!;
    public Text trophyDesc = null!;
    public Text trophyTier = null!;

    TrophyEntry? m_entry;

    protected override GoalEntry? entry => m_entry;

    /// <summary>A dot stands on what came by itself, the first time that the player sees it.</summary>
    public void Populate(TrophyEntry trophy)
    {
        m_entry = trophy;
        UIUtil.SetNotificationDotVisibility(trophyIcon.Object, trophy.isNew);
        trophy.SetIsOld();
        Refresh();
    }

    public override void Refresh()
    {
        if (m_entry is not { } trophy)
            return;
        var isSecret = trophy.secret && !trophy.IsCompleted();
        trophyIcon.Sprite = trophy.GetIcon();
        trophyName.Value = trophy.GetLocalizedTitle().ToUpperInvariant();
        trophyDesc.Value = isSecret ? LocalizationManager.instance.GetText("TrophiesGridItem_Description_SecretUpgrade") : trophy.GetLocalizedDescription();
        trophyTier.Value = isSecret ? "" : CountTiers(trophy);
        progressBar.Object.SetActive(!isSecret);
        ShowProgress(trophy);
        ShowReward(trophy, isSecret || trophy.autoClaim || trophy.type == TrophyType.USER_EVENT_ACHIEVEMENT);
    }

    protected override bool Claim() => TrophyManager.instance.ClaimTrophy(m_entry);

    protected override SceneObject? FindCounter(string icon) => Object.GetComponentInParent<TrophiesDialog>()?.premiumCurrencyContainer.icon?.Object;
}
