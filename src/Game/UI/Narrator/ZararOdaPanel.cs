namespace Quillfen;

/// <summary>The narrator's place in a dialog: an old campaign hand, lent by the pool, in costume while an event is played.</summary>
public sealed class ZararOdaPanel : Component
{
    const string TEMPLATE_NEUTRAL = "zararoda_neutral";
    const string TEMPLATE_AGGRESSIVE = "zararoda_aggressive";
    const string TEMPLATE_CTA = "zararoda_cta";

    /// <summary>He looks the other way.</summary>
    public bool mirrored;

    SceneObject? m_zararOda;

    /// <summary>Strikes a pose, also when he is in it already.</summary>
    public void ShowZararOda(ZararOdaState state)
    {
        GiveBack();
        var template = FindTemplate(state);
        m_zararOda = template == "" ? null : ObjectPoolManager.instance.Get(template, Object);
        if (m_zararOda == null)
            return;
        if (m_zararOda.GetComponentInChildren<Figure>(includeInactive: true) is { } figure)
        {
            figure.Mirrored = mirrored;
            // Whoever stands in for him in an event may know less.
            figure.Play(MoveOf(state) is { } move && figure.Knows(move) ? move : figure.Idle, loop: true);
        }
        m_zararOda.Scale = new(0.94f);
        m_zararOda.ScaleTo(1, 0.25f, Ease.OutBack);
    }

    /// <summary>The speech box comes out of his mouth.</summary>
    public static Tween Speak(SceneObject messageContainer)
    {
        messageContainer.Scale = default;
        return messageContainer.ScaleTo(1, BaseDialog.TWEEN_TIME, Ease.OutExpo);
    }

    protected override void OnDisable() => GiveBack();

    /// <summary>What the narrator does besides standing there.</summary>
    static string? MoveOf(ZararOdaState state) => state switch
    {
        ZararOdaState.Neutral_Hatsoff => AnimatorParameterNames.NEUTRAL_HATOFF,
        ZararOdaState.Aggressive_Fist => AnimatorParameterNames.AGGRESSIVE_FIST,
        _ => null,
    };

    static string FindTemplate(ZararOdaState state)
    {
        var name = state switch
        {
            ZararOdaState.Neutral_Idle or ZararOdaState.Neutral_Hatsoff => TEMPLATE_NEUTRAL,
            ZararOdaState.Aggressive_Idle or ZararOdaState.Aggressive_Fist => TEMPLATE_AGGRESSIVE,
            ZararOdaState.CTA_Idle => TEMPLATE_CTA,
            _ => "",
        };
        if (name == "")
            Log.Error($"Unable to load narrator template, {state} is not a valid state.");
        else if (GameManager.instance.gameMode == GameMode.UserEvent)
            name += UserEventManager.instance.activatedTemplate?.zararOdaSuffix;
        return name;
    }

    /// <summary>While this place was hidden he may have been lent to another.</summary>
    void GiveBack()
    {
        if (m_zararOda != null && m_zararOda.Parent == Object)
            ObjectPoolManager.instance.Deactivate(m_zararOda);
        m_zararOda = null;
    }
}
