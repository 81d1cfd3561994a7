/*
 * Shows who stands beside the candidate and passes a tap on to the owed draws and the candidate's
 * page. ShowPolitician fills in the portrait, name, level and bonus, at creation and whenever a
 * choice, a promotion or a change of alignment is reported. Refresh runs at an interval and
 * decides whether the button is seen and, while nobody is chosen, which text fills the bonus line.
 * The two share levelObj: its active state tells Refresh whether the bonus line is its to write.
 */
namespace Quillfen;

/// <summary>Who runs, and how that helps. It leads to all the others, and to those who wait in their boxes.</summary>
public sealed class PoliticianButton : BaseFeatureButton
{
    const float REFRESH_INTERVAL = 1;

    /// <summary>All that is seen of it.</summary>
    public SceneObject body = null!;
    public Image background = null!;
    public Image politician = null!;
    public Text nameText = null!;
    public Text bonusText = null!;
    public SceneObject levelObj = null!;
    public Text levelText = null!;

    readonly Interval m_refresh = new(REFRESH_INTERVAL);

    public override void Refresh()
    {
        m_refresh.Restart();
        body.SetActive(PoliticianManager.instance.IsSystemActive());
        if (!levelObj.ActiveSelf) // Nobody stands there yet.
            bonusText.Value = LocalizationManager.instance.GetText(PoliticianManager.instance.IsPullPending() ? "politician_waiting" : "politician_alone");
    }

    public override void OnClick()
    {
        if (!PoliticianManager.instance.IsSystemActive())
            return;
        // Owed draws are made before the panel is asked to open.
        PoliticianManager.instance.OnClickPoliticianButton();
        if (CandidateDialog.instance != null)
            CandidateDialog.instance.ActiveSelectPolicianPanel(true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ShowPolitician();
        // ShowPolitician calls Refresh only when nobody is chosen, so without this call a chosen
        // politician's button would wait for the first interval to get its visibility right.
        Refresh();
        PoliticianEvents.OnUsingNewPolitician.Add(ShowPolitician);
        PoliticianEvents.OnPoliticianUpgrade.Add(OnUpgrade);
        CandidateManager.instance.onAlignmentUpdatedCallbacks.Add(ShowPolitician);
    }

    protected override void Update()
    {
        // Prerequisites may be met and draws may become owed without any event this button listens
        // to, so both are polled.
        if (GameManager.IsReady() && m_refresh.IsOver())
            Refresh();
    }

    void OnUpgrade(Politician upgraded) => ShowPolitician();

    void ShowPolitician()
    {
        var chosen = PoliticianManager.instance.GetSelectedPolitician();
        iconSprite = chosen == null ? "empty_equipment" : "";
        politician.Object.SetActive(chosen != null);
        levelObj.SetActive(chosen != null);
        if (chosen == null)
        {
            nameText.Value = CandidateManager.instance.GetLocalizedCandidateName();
            Refresh();
            return;
        }
        politician.Sprite = SpriteManager.instance.GetItemIcon(chosen.ItemConfig.name);
        background.Sprite = SpriteManager.instance.GetRarityCard(chosen.ItemConfig.rarity);
        nameText.Value = chosen.LocalizedName;
        bonusText.Value = chosen.DescribeBonus();
        levelText.Value = chosen.DescribeLevel();
    }
}
