namespace Quillfen;

/// <summary>Taps, and the moment for which all the others are made: an election is won.</summary>
public sealed partial class CandidateDialog
{
    const float ANNOUNCEMENT_TIME = 0.5f;

    /// <summary>Coins that run to the counter after an election. More than a tap sends, so that it is seen what was won.</summary>
    const int COINS_OF_AN_ELECTION = 24;

    /// <summary>Seconds for which the gain of a tap stands still before it rises.</summary>
    const float GAIN_REST = 0.3f;

    UIFlyUp? m_gain;
    BigInteger m_gained;
    double m_gainEnd;

    /// <summary>The celebration.</summary>
    public SceneObject candidateAnnouncementContainer = null!;

    /// <summary>What the people say about the new office.</summary>
    public Text candidateAnnouncementLine = null!;

    /// <summary>What rains behind the candidate.</summary>
    public ParticleSystem[] fireworks = [];

    /// <summary>Elects by itself as soon as it is possible.</summary>
    public bool autoElect;

    /// <summary>The candidate was pressed.</summary>
    public void OnCandidatePress()
    {
        if (!candidates.TapCandidate())
            return;
        if (candidates.electionProgressPercent >= 100)
        {
            SimulateElectClick();
        }
        else
        {
            PlayOnStage("click");
            SimulateCollectClick();
            candidateProgressBarAnimator.SetTrigger(AnimatorParameterNames.CLICK);
            candidateSupplementAnimator.SetTrigger(AnimatorParameterNames.CLICK);
            AudioManager.instance.Play("money_fly");
        }
        if (UIManager.isWeb)
            AudioManager.instance.PlayTapMusic();
    }

    /// <summary>The candidate stands at full height again after a tap.</summary>
    public void OnCandidateRelease() => candidateContainer.Scale = Vector2.One;

    /// <summary>One tap's worth, also by an unseen hand: ten times a second, so the stage keeps still.</summary>
    public void SimulateCollectClick()
    {
        var amount = GameplayStatManager.instance.GetClickBonus();
        ResourceManager.instance.ModifyResource(ResourceType.POINTS, amount);
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CLICKS, 1, GameMode.None);
        ShowGain(amount);
    }

    public void StartCandidateElectedSequence() => StartStep(CelebrateElection());

    public void StartCandidateGettingReadySequence()
    {
        PopulateCandidate();
        PopulateCandidateBackground();
        CheckMilestoneForReward();
        candidates.StartNextElection();
    }

    /// <summary>Gives what passed levels owe since before there were politicians.</summary>
    public void CheckMilestoneForReward()
    {
        for (var level = 0; level < candidates.GetCandidateLevel(); level++)
            candidates.GrantMilestonePulls(level);
    }

    /// <summary>As long as the gain of the last tap can be seen, the next one is added to it.</summary>
    void ShowGain(BigInteger amount)
    {
        var grows = GameTime.Now < m_gainEnd && m_gain != null && m_gain.IsActive;
        m_gained = grows ? m_gained + amount : amount;
        var text = "+$" + BigIntegerUtil.Abbreviate(m_gained);
        if (grows)
            m_gain!.Animate(text, SKColors.White, GAIN_REST, Vector2.Zero, "");
        else
            m_gain = FlyUp(text, GAIN_REST, Vector2.Zero);
        if (m_gain != null)
            m_gainEnd = GameTime.Now + GAIN_REST + m_gain.animationTime * 0.9f;
    }

    void SimulateElectClick()
    {
        var pay = candidates.electionGoal;
        if (!candidates.DoElectCandidate())
            return;
        FlyUp("+$" + BigIntegerUtil.Abbreviate(pay), 0.2f, Vector2.Zero);
        if (PointsPanel.instance != null)
            PointsPanel.instance.ReceiveMoney(candidateSpriteWrapper, COINS_OF_AN_ELECTION);
        AudioManager.instance.Play("elected");
    }

    /// <summary>By a setting, or by a helper, who only wins again what was won before.</summary>
    bool CanAutoElect() =>
        candidates.candidateState == CandidateState.Active && candidates.electionProgressPercent >= 100
        && (autoElect || (EffectManager.instance.HasEffectByType(nameof(CandidateAutoElectEffect))
            && candidates.GetLifetimeMaxCandidateLevel(GameMode.None) > candidates.GetCandidateLevel()));

    /// <summary>
    /// Space shakes hands while the candidate is on the stage, but for the player who has marked something on another page. Enter presses what is marked.
    /// </summary>
    bool IsTap(Key key) => key == Key.Space && candidates.candidateState != CandidateState.ElectionNotStarted && !IsSelectPoliticianPanelOpen()
        && UIManager.instance.IsDialogDisplayedInGrid(this) && !DialogManager.isMainScreenCovered
        && (DialogGrid.instance.IsSelectedDialog(this) || !World.Current.Input.HasMark);

    Steps CelebrateElection()
    {
        if (BotController.instance?.IsRunning() == true)
        {
            candidates.ReadyNextElection();
            yield break;
        }
        var (level, pay) = (candidates.GetCandidateLevel() + 1, candidates.electionGoal);
        var isRepeated = level <= candidates.GetLifetimeMaxCandidateLevel(GameMode.None);
        if (!isRepeated)
            SetTheStage(level);

        candidateAnnouncementLine.Value = candidates.GetSeatLineLocalized(level);
        candidateAnnouncementContainer.SetActive(true);
        candidateAnnouncementContainer.Scale = new(2);
        candidateAnnouncementContainer.ScaleTo(1, ANNOUNCEMENT_TIME, Ease.OutBounce);
        yield return Wait.RealSeconds(ANNOUNCEMENT_TIME);
        yield return StartStep(candidateProgressPanel.AnimateLevelUp(isRepeated));
        candidateAnnouncementContainer.SetActive(false);
        candidateSupplementAnimator.SetBool(AnimatorParameterNames.ELECTED, false);
        Array.ForEach(fireworks, effect => effect.Stop());
        if (m_candidateSkeleton != null)
            PlayOnStage(m_candidateSkeleton.Idle, loop: true); // Politicians have poses of their own.

        if (!isRepeated && AdManager.instance.CanDisplayElectionAd(level))
            PresentElectionAd(pay);
        // A change of the game mode may have finished the election meanwhile.
        if (candidates.candidateState == CandidateState.Elected)
            candidates.ReadyNextElection();
    }

    /// <summary>The candidate cheers, the people come, and afterwards another place may wait.</summary>
    void SetTheStage(int level)
    {
        PlayOnStage("win", loop: true);
        Array.ForEach(fireworks, effect => effect.Play());
        candidateSupplementAnimator.SetBool(AnimatorParameterNames.ELECTED, true);
        candidateSupplementAnimator.SetTrigger(AnimatorParameterNames.RANK_UP);
        if (candidates.GetCurrentMilestone(level)?.background != m_displayedBackgroundName)
            candidateSupplementAnimator.SetTrigger(AnimatorParameterNames.BACKGROUND_CHANGE);
    }
}
