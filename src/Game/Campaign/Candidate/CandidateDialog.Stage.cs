namespace Quillfen;

/// <summary>Who stands on the stage, in which clothes, and what stands behind.</summary>
public sealed partial class CandidateDialog
{
    const string SKY_SUFFIX = "_sky";

    /// <summary>As much of a person as is seen above the lectern.</summary>
    const string STAGE_VIEW = "stage";

    /// <summary>The first row of the audience. Each office adds one more.</summary>
    const int FIRST_LISTENERS = 7;

    public Image candidateBackground = null!;

    /// <summary>Behind the background, where a place has a sky of its own.</summary>
    public Image candidateSky = null!;
    public SceneObject candidateSpriteWrapper = null!;

    /// <summary>Those who listen. More of them come to hear whoever holds a higher office.</summary>
    public Crowd audience = null!;

    Figure? m_candidateSkeleton;

    /// <summary>What the figure came in. Politicians dress as they please, whatever the office.</summary>
    string m_ownSkin = FigureRig.Original;
    string m_displayedFigureName = "";
    string m_displayedBackgroundName = "";

    /// <summary>Whoever stands on the stage now, or null if nobody runs.</summary>
    public static Template? GetFigureTemplate() => TemplateManager.instance.GetTemplateObject(GetFigureName(), suppressDebugLog: true);

    /// <summary>Puts the clothes of the office on a figure. Politicians keep what they came in, and put on what marks the office.</summary>
    public static void DressForOffice(Figure figure, string ownSkin)
    {
        if (GameManager.instance.gameMode == GameMode.Default)
        {
            var office = candidates.GetCurrentMilestone(candidates.GetCandidateLevel());
            figure.Skin = Wearable(figure, office?.skin, ownSkin);
            var marks = office != null && figure.Skin != office.skin ? office.wear : null;
            foreach (var part in (candidates.config?.milestones ?? []).SelectMany(milestone => milestone.wear?.Keys ?? Enumerable.Empty<string>()).Distinct())
                figure.Wear(part, marks?.GetValueOrDefault(part) ?? "");
        }
        else if (EnchantmentManager.instance.IsEnabled() && EnchantmentManager.instance.equipedItem is { } item)
            figure.Skin = item.name ?? FigureRig.Original;
    }

    /// <summary>The one who runs now, as the stage shows them, for another screen. Null if nobody runs.</summary>
    public static Figure? BuildLookalike(SceneObject parent)
    {
        if (GetFigureTemplate()?.Build(parent).GetComponentInChildren<Figure>(true) is not { } figure)
            return null;
        figure.FitsHat = true; // Titles stand right above.
        DressForOffice(figure, figure.Skin);
        if (GameManager.instance.gameMode == GameMode.Default && figure.GetComponent<EquipGearUtil>() is { } clothes && clothes != null)
            clothes.TryOn(GearSystemManager.instance.Model?.equiped ?? []);
        return figure;
    }

    /// <summary>The look of the candidate has changed.</summary>
    public void ItemEquipped()
    {
        if (m_candidateSkeleton != null)
            DressForOffice(m_candidateSkeleton, m_ownSkin);
    }

    /// <summary>Puts the candidate, or the politician who stands for the candidate, on the stage.</summary>
    void PopulateCandidate()
    {
        if (string.IsNullOrEmpty(candidates.GetCurrentMilestone(candidates.GetCandidateLevel())?.templateSuffix))
            return;
        var name = GetFigureName();
        if (name != m_displayedFigureName && TemplateManager.instance.GetTemplateObject(name) is { } template)
        {
            candidateSpriteWrapper.DestroyChildren();
            m_candidateSkeleton = template.Build(candidateSpriteWrapper).GetComponentInChildren<Figure>(true);
            m_displayedFigureName = name;
            if (m_candidateSkeleton != null)
                (m_candidateSkeleton.View, m_candidateSkeleton.FitsHat, m_ownSkin) = (STAGE_VIEW, true, m_candidateSkeleton.Skin);
        }
        ItemEquipped();
        Dress();
    }

    /// <summary>In clothes from the wardrobe, over those of the office.</summary>
    void Dress()
    {
        if (!GearSystemManager.instance.isActive || m_candidateSkeleton == null || GameManager.instance.gameMode != GameMode.Default) // An event has costumes of its own.
            return;
        if (m_candidateSkeleton.GetComponent<EquipGearUtil>() is { } clothes && clothes != null)
            clothes.Initialize();
        else
            Log.Warning("Unable to initialize equip util for gear system on this candidate. EquiGearUtil class not found");
    }

    static string Wearable(Figure figure, string? skin, string ownSkin) =>
        skin is null or FigureRig.Original || FigureRig.Get(figure.Rig)?.SkinNames.Contains(skin) != true ? ownSkin : skin;

    static string GetFigureName()
    {
        var usesPoliticians = GameManager.instance.gameMode == GameMode.UserEvent || PoliticianManager.instance.IsSystemActive();
        var name = usesPoliticians && PoliticianManager.instance.GetSelectedPolitician()?.ItemConfig?.name is { } politician
            ? politician
            : candidates.GetCandidateName();
        return "politician_" + name.ToLowerInvariant();
    }

    void PopulateCandidateBackground()
    {
        audience.Most = FIRST_LISTENERS + candidates.GetCandidateLevel();
        if (candidates.GetCurrentMilestone(candidates.GetCandidateLevel())?.background is not { Length: > 0 } background)
            return;
        m_displayedBackgroundName = background;
        candidateBackground.Sprite = SpriteManager.instance.GetSpriteName(background);
        candidateSky.Sprite = SpriteManager.instance.GetSpriteName(background + SKY_SUFFIX, suppressDebugLog: true);
        candidateSky.Object.SetActive(candidateSky.Sprite != "");
    }

    void PlayOnStage(string move, bool loop = false)
    {
        if (m_candidateSkeleton != null)
            m_candidateSkeleton.Play(move, loop);
    }

    void OnShowToaster()
    {
        if (candidates.candidateState != CandidateState.Elected) // The candidate is already cheering about the office.
            PlayOnStage("achievementUnlocked");
    }

    void AnimationOnPoliticianChange()
    {
        if (candidates.candidateState != CandidateState.ElectionNotStarted)
            PlayPfx(PFXManager.instance.GetSelectedPoliticianPfxByAlignment(PoliticianManager.instance.GetSelectedPolitician()));
    }

    void PlayPfx(string? name)
    {
        if (!string.IsNullOrEmpty(name))
            PFXManager.instance.Play(name, pfxHolder);
    }
}
