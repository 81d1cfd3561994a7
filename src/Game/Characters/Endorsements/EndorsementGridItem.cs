/*
 * Shows one endorsement, its learned total and, while unfolded, a row for each of its skills.
 * Populate binds the config that the later calls depend on; without it they return early.
 * ToggleSkillsContainer builds or destroys the rows and keeps the choice in a static dictionary by
 * endorsement name, so the choice outlives this item. Update calls Refresh(false) at each
 * interval, which renews the rows in place instead of building them again.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>A famous friend; tapped, the skills below open or fold.</summary>
public sealed class EndorsementGridItem : Component
{
    const float REFRESH_INTERVAL = 1;

    /// <summary>By endorsement: what the player has folded stays so until the program ends.</summary>
    static readonly Dictionary<string, bool> m_endorsementToggle = [];

    public Image header = null!;
    public string[] headerSprites = [];
    public Image endorsementIcon = null!;
    public Text endorsementName = null!;
    public Text endorsementDesc = null!;
    public Text endorsementAmount = null!;
    public EndorsementShowHideButtonNotificationDot skillsButtonRedDot = null!;
    public Text skillsLabel = null!;
    public SceneObject skillsContainer = null!;
    public Template skillGridItem = null!;
    public Template superSkillGridItem = null!;

    readonly Interval m_refresh = new(REFRESH_INTERVAL, atOnce: false);

    public EndorsementConfig? config { get; private set; }

    public void Populate(EndorsementConfig endorsement)
    {
        config = endorsement;
        var texts = LocalizationManager.instance;
        var place = EndorsementManager.instance.GetEndorsementConfigs()?.IndexOf(endorsement) ?? 0;
        // Sprites repeat down the list: with 3 of them, the endorsement at index 4 gets sprite 1.
        // With none, Math.Max keeps the divisor at 1, nothing is found and the sprite name is
        // empty.
        header.Sprite = headerSprites.ElementAtOrDefault(place % Math.Max(headerSprites.Length, 1)) ?? "";
        endorsementIcon.Sprite = SpriteManager.instance.GetEndorsementIcon(endorsement.name);
        endorsementName.Value = texts.GetText("endorsement_name_" + endorsement.name).ToUpperInvariant();
        endorsementDesc.Value = texts.GetText("endorsement_desc_" + endorsement.name);
        skillsButtonRedDot.config = endorsement;
        RefreshAmount(endorsement);
        // An endorsement that was not toggled before starts unfolded.
        ToggleSkillsContainer(m_endorsementToggle.GetValueOrDefault(endorsement.name, true));
        m_refresh.Restart();
    }

    public void ToggleSkillsContainer(bool enabled)
    {
        if (config == null)
            return;
        m_endorsementToggle[config.name] = enabled;
        skillsLabel.Value = LocalizationManager.instance.GetText(enabled ? "Hide" : "Show");
        skillsContainer.SetActive(enabled);
        // The old rows go first, as Refresh(true) can come here while the container is already
        // open and would otherwise double them.
        skillsContainer.DestroyChildren();
        foreach (var skill in enabled ? config.skills : [])
            (skill.type == EndorsementSkillType.SUPER ? superSkillGridItem : skillGridItem).Build<EndorsementSkillGridItem>(skillsContainer).Populate(skill);
    }

    public void Refresh(bool repopulateSkills)
    {
        m_refresh.Restart();
        if (config == null)
            return;
        RefreshAmount(config);
        if (repopulateSkills)
        {
            ToggleSkillsContainer(m_endorsementToggle.GetValueOrDefault(config.name, true));
            return;
        }
        foreach (var row in skillsContainer.Children.ToArray())
            row.GetComponent<EndorsementSkillGridItem>()?.Refresh();
    }

    public void OnSkillsButtonClick() => ToggleSkillsContainer(!skillsContainer.ActiveSelf);

    protected override void Update()
    {
        if (GameManager.IsReady() && m_refresh.IsOver())
            Refresh(false);
    }

    /// <summary>
    /// Both numbers include super skills, so a fully learned endorsement shows two equal amounts.
    /// FindBlockers compares against GetEndorsementAmount instead, which leaves super skills out.
    /// </summary>
    void RefreshAmount(EndorsementConfig endorsement) => endorsementAmount.Value = LocalizationManager.instance.GetText("endorsement_amount", new()
    {
        ["amount"] = EndorsementManager.instance.GetAllEndorsementAmount(endorsement).ToString(CultureInfo.InvariantCulture),
        ["max"] = EndorsementManager.instance.GetMaxEndorsementAmount(endorsement).ToString(CultureInfo.InvariantCulture),
    });
}
