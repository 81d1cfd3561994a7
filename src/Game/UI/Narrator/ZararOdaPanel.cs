namespace Quillfen;

/// <summary>The narrator's place in a dialog: an old campaign hand, in costume while an event is played.</summary>
public sealed class ZararOdaPanel : Component
{
    public Figure narrator = null!;

    /// <summary>Strikes a pose. Lifting the hat and shaking the fist are over after a moment.</summary>
    public void ShowZararOda(ZararOdaState state)
    {
        var costume = GameManager.instance.gameMode == GameMode.UserEvent ? UserEventManager.instance.activatedTemplate?.zararOdaSuffix : null;
        narrator.Skin = string.IsNullOrEmpty(costume) ? FigureRig.Original : costume;
        var rest = state switch
        {
            ZararOdaState.Neutral_Hatsoff => ZararOdaState.Neutral_Idle,
            ZararOdaState.Aggressive_Fist => ZararOdaState.Aggressive_Idle,
            _ => state,
        };
        narrator.Play(rest.ToString(), loop: true);
        if (rest != state)
            narrator.Play(state.ToString());
    }

    /// <summary>The speech box comes out of his mouth.</summary>
    public static Tween Speak(SceneObject messageContainer)
    {
        messageContainer.Scale = default;
        return messageContainer.ScaleTo(1, BaseDialog.TWEEN_TIME, Ease.OutBack);
    }
}
