/*
 * Presents one politician and sells the next level. Populate comes first: it remembers the
 * politician and fills every field, with the price and the bonus before and after for UPGRADE, or
 * the present bonus alone for INFO. OnClickUpgrade only asks; if the player accepts, Upgrade
 * checks the cost, promotes and calls Populate again on the same open dialog, so whatever Populate
 * does must bear repetition.
 */
namespace Quillfen;

public enum PoliticianDialogType
{
    /// <summary>Asks for the promotion.</summary>
    UPGRADE = 0,
    /// <summary>
    /// Shows only the present bonus, without the button. The dialog also falls back to it after a
    /// promotion when the copies left don't reach the next level.
    /// </summary>
    INFO = 1,
}

/// <summary>Somebody of the collection in person: what they do for the lobbies, and what a promotion would change.</summary>
public sealed class PoliticianDialog : BaseDialog
{
    public Image rarityImgBackground = null!;
    public SceneObject portraitHolder = null!;
    public Image alignmentIcon = null!;
    public Text textCurrentLvl = null!;
    public Text textRarity = null!;
    public Text textDescription = null!;
    public Text textBonusDescription = null!;
    public SceneObject currentBonusInfo = null!;
    public Text textCurrentBonus = null!;
    public SceneObject upgradeBonusInfo = null!;
    public Text textBeforeUpgradeBonus = null!;
    public Text textAfterUpgradeBonus = null!;
    public ProgressBar progressBar = null!;
    public Image progressFill = null!;
    public Text textProgress = null!;
    public PriceButton upgradeButton = null!;
    public SceneObject animationLvlUp = null!;

    /// <summary>
    /// Set by Populate and read by Upgrade once the player has accepted; while it is null,
    /// accepting does nothing.
    /// </summary>
    Politician? m_politicianSelected;
    /// <summary>
    /// Kept so that closing this dialog can close the question along with it.
    /// </summary>
    ConfirmDialog? confirmUpgradeDialog;

    public void Populate(Politician politician, PoliticianDialogType type)
    {
        m_politicianSelected = politician;
        var (texts, item) = (LocalizationManager.instance, politician.ItemConfig);
        // Populate runs again after each promotion, so the figure is built only into an empty
        // holder; otherwise a second one would be added to the first.
        if (portraitHolder.Children.Count == 0)
            PoliticianManager.instance.GetPoliticianAnimationTemplate(politician)?.Build(portraitHolder);
        SetTitleText(politician.LocalizedName);
        animationLvlUp.SetActive(false);
        textCurrentLvl.Value = politician.DescribeLevel();
        textDescription.Value = texts.GetItemDescription(item.name);
        textBonusDescription.Value = texts.GetText("politician_dialog_bonus", new() { ["bonus"] = ItemManager.instance.LocalizePoliticianItemEffectDescription(item) });
        textCurrentBonus.Value = textBeforeUpgradeBonus.Value = politician.DescribeValueAtLevel(politician.GetLevel());
        // Values grow in proportion to the level: an effect of 10 percent reads "30%" at level 3
        // and "40%" after the promotion. The doubling for the one beside the candidate is left out
        // here.
        textAfterUpgradeBonus.Value = politician.DescribeValueAtLevel(politician.GetLevel() + 1);
        var isChoosing = CandidateManager.instance.candidateState == CandidateState.ElectionNotStarted;
        // The side matters while a candidate is still being chosen; afterwards the empty name
        // hides the icon.
        var side = isChoosing ? SpriteManager.instance.GetPoliticianAlignmentIcon(item.alignment ?? "") : "";
        alignmentIcon.Sprite = side;
        alignmentIcon.Object.SetActive(side != "");
        ShowRarity(item.rarity);
        ShowUpgrade(politician, type == PoliticianDialogType.UPGRADE);
        // Raised after a promotion too, so listeners may hear it several times for one opened
        // dialog.
        PoliticianEvents.PoliticianDialogOpen();
    }

    public void OnClickUpgrade()
    {
        // Marked busy before the question opens; the force-close callback below clears the mark.
        upgradeButton.isBusy = true;
        var texts = LocalizationManager.instance;
        confirmUpgradeDialog = DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = texts.GetText("politician_dialog_upgradeText"),
            acceptButtonText = texts.GetText("politician_dialog_acceptText"),
            cancelButtonText = texts.GetText("politician_dialog_cancelText"),
            acceptButtonCallback = Upgrade,
            forceCloseButtonCallback = () => upgradeButton.isBusy = false,
            forceClose = true,
        }, ZararOdaState.Aggressive_Idle);
    }

    public override void OnCloseButtonClick()
    {
        // The question goes first, as its accept button acts on this dialog.
        if (confirmUpgradeDialog != null)
            confirmUpgradeDialog.Close();
        base.OnCloseButtonClick();
    }

    void Upgrade()
    {
        if (m_politicianSelected is not { } politician)
            return;
        // Promote makes the same check but only answers false; asking here first lets the player
        // be told why.
        if (!politician.CheckIfCanBuyUpgrade())
        {
            TellWhatIsMissing(politician);
            return;
        }
        // Also false while another purchase is under way; the dialog then stays as it was.
        if (!politician.Promote())
            return;
        // LevelUp has just worked out CanUpgrade anew from the copies left. With 5 copies, a price
        // of 3 and a next price of 4, 2 remain and the dialog turns to INFO.
        Populate(politician, politician.CanUpgrade ? PoliticianDialogType.UPGRADE : PoliticianDialogType.INFO);
        // Must follow Populate, which hides the animation.
        animationLvlUp.SetActive(true);
        AudioManager.instance.Play("rank_up");
        portraitHolder.GetComponentInChildren<Figure>()?.Play("rankup");
    }

    static void TellWhatIsMissing(Politician politician)
    {
        var texts = LocalizationManager.instance;
        var resource = politician.GetResourcesToUpgrade()?.parameters.Written("resourceType") ?? "";
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle,
            texts.GetText("politician_dialog_errorText", new() { ["resourceType"] = texts.GetResourceName(resource) }), null);
    }

    void ShowRarity(string? rarity)
    {
        if (string.IsNullOrEmpty(rarity))
        {
            Log.Error("Rarity is Null of Empty");
            return;
        }
        rarityImgBackground.Sprite = SpriteManager.instance.GetRarityCard(rarity);
        textRarity.Value = LocalizationManager.instance.GetText("rarity_" + rarity.ToLowerInvariant());
    }

    void ShowUpgrade(Politician politician, bool canUpgrade)
    {
        upgradeButton.Object.SetActive(canUpgrade);
        upgradeBonusInfo.SetActive(canUpgrade);
        currentBonusInfo.SetActive(!canUpgrade);
        // There is no resource price at the top level or for a step that costs none; the label and
        // price are then left untouched.
        if (canUpgrade && politician.GetResourcesToUpgrade() is { } price)
        {
            upgradeButton.what = LocalizationManager.instance.GetText("politician_upgrade");
            upgradeButton.price = Price.Of([price]);
        }
        PoliticianBar.Show(politician, progressBar, progressFill, textProgress);
    }
}
