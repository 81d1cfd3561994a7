namespace Quillfen;

/// <summary>
/// A spell as a big round button beside the candidate: lit while it can be cast, counting down while it runs, filling up again while it rests. Held, or
/// with the mouse resting on it or the keys' mark, it tells what it does.
/// </summary>
public sealed class SpellGridItem : Component, IPointerHold, IPointerHover, IKeyMark
{
    /// <summary>Seconds that the mouse or the mark rests on it before it speaks.</summary>
    const float HOVER_DELAY = 0.6f;

    static readonly SKColor s_yellow = new(255, 235, 4);
    static readonly SKColor s_dim = Theme.Color("#4E5A80");

    public Button button = null!;
    public Text timeLabel = null!;
    public Image icon = null!;

    /// <summary>The icon again, in full colour: so much of it as the spell has rested.</summary>
    public Image progressBar = null!;

    /// <summary>Around the button: the light of one that waits to be cast, and the time left of one that runs.</summary>
    public SceneObject readyMark = null!;
    public SceneObject runningMark = null!;
    public Image timeRing = null!;
    public ParticleSystem particlePfx = null!;

    bool m_wasReady = true;

    /// <summary>Runs while one of them rests on it, until it has spoken.</summary>
    Step? m_hover;

    public SpellConfig? spellConfig { get; private set; }

    public void Populate(SpellConfig? newSpellConfig)
    {
        spellConfig = newSpellConfig;
        if (spellConfig == null)
            return;
        icon.Sprite = progressBar.Sprite = SpriteManager.instance.GetSpellIcon(spellConfig.name);
        particlePfx.Object.SetActive(false);
        Refresh(spellConfig);
    }

    public void OnClick()
    {
        m_hover?.Stop(); // Whoever casts it knows it.
        if (spellConfig == null || !SpellManager.instance.CastSpell(spellConfig, 1, 0))
            return;
        AudioManager.instance.Play("spell_cast");
        Bounce();
    }

    public void ShowToolTip()
    {
        if (spellConfig is not { } spell)
            return;
        var (name, effects) = (LocalizationManager.instance.GetSpellName(spell.name), SpellManager.instance.LocalizeSpellEffects(spell, 1));
        // Nothing covers the last tap of an election.
        var lastTap = CandidateDialog.instance == null ? null : CandidateDialog.instance.candidateClickToElectContainer;
        ToolTipManager.instance.ShowToolTip(lastTap?.IsActive == true ? lastTap : button.Object, $"<b>{name}</b>\n\n{effects}", ToolTipAlignment.Top);
    }

    void IPointerHold.OnHoldBegin(Pointer pointer) => ShowToolTip();

    void IPointerHold.OnHoldEnd(Pointer pointer)
    {
    }

    void IPointerHover.OnPointerEnter(Pointer pointer) => m_hover = StartStep(SpeakSoon());

    void IPointerHover.OnPointerExit(Pointer pointer) => FallSilent();

    void IKeyMark.OnMark(bool isMarked)
    {
        FallSilent();
        if (isMarked)
            m_hover = StartStep(SpeakSoon());
    }

    protected override void Update()
    {
        if (spellConfig != null && GameManager.IsReady())
            Refresh(spellConfig);
    }

    void FallSilent()
    {
        if (m_hover?.IsDone == true)
            ToolTipManager.instance.HideToolTip();
        m_hover?.Stop();
    }

    Steps SpeakSoon()
    {
        yield return Wait.RealSeconds(HOVER_DELAY);
        ShowToolTip();
    }

    void Refresh(SpellConfig spell)
    {
        var spells = SpellManager.instance;
        var (remaining, cooldown) = (spells.GetSpellTimeRemaining(spell.name), spells.GetSpellCooldownLeft(spell.name));
        var (isRunning, isReady) = (remaining > 0, remaining < 1 && cooldown < 1);
        var isResting = !isRunning && !isReady;
        button.Interactable = isReady || (isRunning && spells.GetAvailableStacks(spell) > 0);
        timeLabel.Value = isReady ? "" : TimeUtil.FormatClockRemaining(isRunning ? remaining : cooldown);
        timeLabel.Color = isRunning ? s_yellow : SKColors.White;
        icon.Color = isResting ? s_dim : SKColors.White;
        progressBar.Object.SetActive(isResting);
        if (isResting)
            progressBar.Fill = 1 - (float)cooldown / Math.Max(spells.GetSpellCooldown(spell.name), 1);
        timeRing.Fill = (float)remaining / Math.Max(spells.GetSpellDuration(spell.name), 1);
        runningMark.SetActive(isRunning);
        readyMark.SetActive(isReady);
        particlePfx.Object.SetActive(isRunning);
        if (isReady && !m_wasReady)
            Bounce();
        m_wasReady = isReady;
    }

    void Bounce()
    {
        button.Object.Scale = Vector2.One;
        button.Object.ScaleTo(1.15f, 0.12f).PingPong(2);
    }
}
