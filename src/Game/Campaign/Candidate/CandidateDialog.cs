/*
 * Keeps the candidate's page in step with CandidateManager. OnCreate registers the callbacks and
 * the key shortcut, OnStart starts Populate, and Populate waits for the managers before it builds
 * the stage and sets populated. From then on Update polls the manager's state once a frame, shows
 * or hides the containers to match it, and passes on the automatic election or a press of Space.
 * Changes that come as events, such as a won election or collected money, arrive through the
 * callbacks instead. The page holds no election data of its own: state, level, funds and goal are
 * read from the manager when needed.
 */
namespace Quillfen;

/// <summary>
/// The candidate's page: a stage on which taps raise money until the election can be won. Who stands there and where is in CandidateDialog.Stage.cs, taps and
/// won elections are in CandidateDialog.Elections.cs, the choice of a candidate in CandidateDialog.Choice.cs, and the offer after an election in
/// CandidateDialog.Offer.cs.
/// </summary>
public sealed partial class CandidateDialog : BaseDialog
{
    /// <summary>Equal to null while there is no page.</summary>
    public static CandidateDialog instance { get; private set; } = null!;

    /// <summary>All that there is only with a candidate.</summary>
    public SceneObject candidateContainer = null!;
    public CandidateProgressPanel candidateProgressPanel = null!;
    public SceneObject electionProgressContainer = null!;
    public ProgressBar electionProgressBar = null!;
    public Text electionProgressBarText = null!;
    public Text electionGoal = null!;
    public Text electionFooter = null!;

    /// <summary>Begs for the last tap.</summary>
    public SceneObject candidateClickToElectContainer = null!;
    public Text candidateClickToElectText = null!;

    /// <summary>The places of other features.</summary>
    public SceneObject featureHUDButtonsPanel = null!;
    public SpellGrid spells = null!;
    /// <summary>
    /// May be missing; Update and OnAdHocFailedToPlay check for null before they touch it.
    /// </summary>
    public AdHocAdButton? adHocAdsButton;

    /// <summary>Where texts rise from.</summary>
    public SceneObject textFlyUpHolder = null!;
    public SceneObject pfxHolder = null!;
    public Animator candidateProgressBarAnimator = null!;
    public Animator candidateSupplementAnimator = null!;

    /// <summary>
    /// Update does nothing while this is false. Populate sets it as its last step, and RePopulate
    /// clears it so that the stage can be built again.
    /// </summary>
    public bool populated { get; private set; }

    /// <summary>Set by tutorials that need the player's eyes.</summary>
    public bool disableSpells { get; set; }
    public SceneObject PfxHolder => pfxHolder;

    static CandidateManager candidates => CandidateManager.instance;

    static LocalizationManager texts => LocalizationManager.instance;

    /// <summary>Puts whoever runs where the office belongs. To be called when it has changed without an election.</summary>
    public void ShowOffice()
    {
        PopulateCandidateBackground();
        PopulateCandidate();
        candidateProgressPanel.Populate();
    }

    public Steps Populate()
    {
        if (populated)
        {
            Log.Error("cannot populate candidate dialog twice.");
            yield break;
        }
        // CandidateManager reports ElectionNotStarted until its SetUp has looked at the profile,
        // so a stage built too early could leave out a candidate who is already running.
        while (!UserManager.instance.initialized || !candidates.initialized || !SpellManager.instance.initialized)
            yield return Wait.Frame;
        PopulateCandidateBackground();
        PopulateSelectPolitician();
        if (candidates.candidateState != CandidateState.ElectionNotStarted)
            PopulateCandidate();
        spells.PopulateSpells();
        candidateProgressPanel.Populate();
        Refresh();
        UpdateElectionFooter();
        populated = true;
    }

    /// <summary>For a new campaign.</summary>
    public Steps RePopulate()
    {
        // Has to come first, as Populate logs an error and stops when the flag is still set. It
        // also holds Update back until the stage is rebuilt.
        populated = false;
        yield return StartStep(Populate());
    }

    /// <summary>What the next level brings.</summary>
    public void UpdateElectionFooter()
    {
        // Runs at the end of Populate and whenever NextelectionStarted is raised, by which time
        // the level has already risen. Without a milestone at or below the level, the footer keeps
        // its text.
        var level = candidates.GetCandidateLevel();
        if (candidates.GetCurrentMilestone(level) is not { } milestone)
            return;
        var reward = milestone.rewards?.FirstOrDefault();
        // Looks at the milestone's first reward alone. It stays null unless that is a politician
        // box with at least one pull, the politician system is active, and the profile doesn't
        // have it as applied for this level.
        var pull = reward?.type == RewardType.PoliticianGachaBoxPull && RewardHelper.GetPullRewardCount(reward) > 0 && PoliticianManager.instance.IsSystemActive()
            && !UserManager.instance.GetMilestoneRewardApplied(level, RewardHelper.GetPoliticianPullRewardName(reward) ?? "", GameMode.None)
            ? RewardHelper.LocalizeRewardDescription(reward)
            : null;
        // In an event the resource decides: DescribeEventResource may return an empty text even
        // when there is a pull. In the default mode the pull alone fills the footer, and every
        // other case empties it.
        electionFooter.Value = GameManager.instance.gameMode switch
        {
            GameMode.UserEvent when UserEventManager.instance.HasActivatedEvent() => DescribeEventResource(level, pull),
            GameMode.Default when pull != null => texts.GetText("candidate_next_level", new() { ["reward"] = pull }),
            _ => "",
        };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Listen();
        if (instance != null)
            Log.Warning("Multiple CandidateDialog detected.");
        else
            instance = this;
        World.Current.Input.Shortcut = IsTap;
        // What follows this return is for low-end devices alone, so setup meant for all devices
        // belongs above it.
        if (!QualitySettingsHelper.IsLowEndDevice())
            return;
        candidateProgressBarAnimator.Enabled = false;
        candidateSupplementAnimator.Enabled = false;
    }

    /// <summary>After a change of mode the next page may be there already, and has taken the keys over.</summary>
    protected override void OnDestroy()
    {
        var input = World.Current.Input;
        // Delegates are equal when their target and method are, so this matches the one that
        // OnCreate stored, though IsTap is converted anew here.
        if (input.Shortcut == IsTap)
            input.Shortcut = null;
        base.OnDestroy();
    }

    protected override void OnStart()
    {
        base.OnStart();
        candidateAnnouncementContainer.SetActive(false);
        StartStep(Populate());
    }

    protected override void Update()
    {
        if (!populated || !GameManager.IsReady())
            return;
        Refresh();
        // An automatic election takes precedence, so Space is not looked at in the same frame.
        if (CanAutoElect())
            SimulateElectClick();
        else if (World.Current.Input.WasPressed(Key.Space) && IsTap(Key.Space))
            OnCandidatePress();
        if (adHocAdsButton != null && AdManager.instance.CanDisplayAdHocAds())
            RefreshAdHocAdsButton(adHocAdsButton);
    }

    static void RefreshAdHocAdsButton(AdHocAdButton button)
    {
        // With a cooldown of 300 and a click at 1000, the button still rests at 1300 and is back
        // at 1301. Without a config the comparison with null is false, so it doesn't rest.
        var rests = TimeManager.instance.serverTime - button.lastButtonClickTime <= AdManager.instance.config?.adHocAdsCooldown;
        button.Object.SetActive(AdManager.instance.IsBonusActive(AdType.AdHoc) || !rests);
    }

    void Refresh()
    {
        // True while getting ready and while celebrating too, so the stage stays up between
        // elections and just the progress bar goes.
        var hasCandidate = candidates.candidateState != CandidateState.ElectionNotStarted;
        RefreshSelectPolitician(hasCandidate);
        candidateContainer.SetActive(hasCandidate);
        candidateProgressPanel.Object.SetActive(hasCandidate);
        spells.Object.SetActive(hasCandidate && !disableSpells);
        featureHUDButtonsPanel.SetActive(hasCandidate && TutorialManager.instance.IsFTUEFinished());
        var isRunning = candidates.candidateState == CandidateState.Active;
        electionProgressContainer.SetActive(isRunning);
        if (isRunning)
            RefreshProgress();
        else
            candidateClickToElectContainer.SetActive(false);
    }

    void RefreshProgress()
    {
        var percent = candidates.electionProgressPercent;
        var canElect = percent >= 100;
        var goal = BigIntegerUtil.Abbreviate(candidates.electionGoal);
        electionGoal.Value = "$" + goal;
        electionProgressBarText.Value = canElect ? texts.GetText("candidate_ready_to_elect") : "$" + BigIntegerUtil.Abbreviate(candidates.GetElectionProgress());
        electionProgressBar.Max = 100;
        // A bar at 90 jumps straight back when the percentage is 5, but glides when it is 95. The
        // glide starts again only for a new target: at 130 percent the bar's goal is compared with
        // 100, so one already heading there is left alone.
        if (percent <= electionProgressBar.Value)
            electionProgressBar.Value = percent; // A new election begins at once.
        else if (electionProgressBar.Goal != Math.Min(percent, 100))
            electionProgressBar.GlideTo(percent);
        candidateClickToElectContainer.SetActive(canElect);
        if (!canElect)
            return;
        candidateClickToElectText.Value = texts.GetText("candidate_click_to_elect", new() { ["funds"] = goal });
    }

    string DescribeEventResource(int level, string? pull)
    {
        var amount = candidates.GetElectionEventResource(level);
        // Winning at this level leads to level + 1, which pays event resources only if it exceeds
        // the lifetime maximum. With a maximum of 7, a win at level 6 brings nothing, so the
        // footer is empty; a win at level 7 pays entry 7 of the list. Levels outside the list give
        // zero.
        if (level < candidates.GetLifetimeMaxCandidateLevel(GameMode.None) || amount.IsZero)
            return "";
        var footer = texts.GetText("candidate_election_footer_" + UserEventManager.instance.GetActivatedTemplateName(), new()
        {
            ["amount"] = BigIntegerUtil.Abbreviate(amount),
            ["currency"] = texts.GetResourceName(ResourceType.EVENT, isPlural: amount > 1),
        });
        return StringUtil.AppendWithNewLines(footer, pull, 1);
    }

    // ---- What others have to say ----

    void Listen()
    {
        ToasterManager.instance.onShowToasterCallbacks.Add(OnShowToaster);
        RetirementManager.instance.OnRetireByClaim.Add(PopulateSelectPolitician);
        ResourceManager.instance.resourceCollectedCallbacks.Add(OnResourceCollected);
        IdleManager.instance.onStaffersClickCallbacks.Add(OnStaffersClick);
        // Raised when the state is already Elected but the pay has not yet come in.
        candidates.onCandidateElectedCallbacks.Add(StartCandidateElectedSequence);
        candidates.onCandidateGettingReadyCallbacks.Add(StartCandidateGettingReadySequence);
        candidates.NextelectionStarted.Add(UpdateElectionFooter);
        PoliticianEvents.OnUsingNewPolitician.Add(PopulateCandidate);
        PoliticianEvents.OnUsingNewPolitician.Add(AnimationOnPoliticianChange);
        PoliticianEvents.OnPoliticianSystemActiveTutorialEnd.Add(CheckMilestoneForReward);
        AdManager.OnRewardVideoFailedToShow.Add(OnAdHocFailedToPlay);
        RewardHelper.OnGachaPullRewardEnd.Add(CloseSelectPoliticianPanel);
        // The grid may not exist yet when the page is created; then turning it doesn't close the
        // panel.
        if (DialogGrid.instance != null)
            DialogGrid.instance.scrollRectSnap.OnTurned.Add(CloseSelectPoliticianPanel);
    }

    void OnResourceCollected(string type, int amount)
    {
        if (amount >= 1)
            FlyUp("+" + StringUtil.AddCommasAtThousands(amount), 0.4f, new(0, -90), SpriteManager.instance.GetResourceIcon(type));
    }

    void OnStaffersClick(BigInteger pointsDelta)
    {
        if (pointsDelta > 0)
            FlyUp("+$" + BigIntegerUtil.Abbreviate(pointsDelta), 0.2f, new(5, 85), "staffers");
    }

    void OnAdHocFailedToPlay(AdType type)
    {
        if (type != AdType.AdHoc || adHocAdsButton == null)
            return;
        // With zero as the last click, the elapsed time is the whole server time, so the failed ad
        // costs the player no cooldown once that time exceeds it.
        adHocAdsButton.lastButtonClickTime = 0;
        AdManager.instance.SetAdHocLastPresentedTimestamp(0); // The button looks it up as it comes back.
    }

    UIFlyUp? FlyUp(string text, float delay, Vector2 offset, string sprite = "") =>
        UIFlyUp.CreateAndAttachBonus(text, textFlyUpHolder, SKColors.White, delay, offset, sprite);
}
