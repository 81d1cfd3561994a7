namespace Quillfen;

/// <summary>The narrator asks a question.</summary>
public class FancyConfirmDialog : ConfirmDialog
{
    public ZararOdaPanel zararOda = null!;
    public SceneObject messageContainer = null!;

    /// <summary>Closes the dialog without an answer, where a tap beside it doesn't.</summary>
    public Button? closeXButton;

    ZararOdaState state;

    public void Populate(Options? newOptions, ZararOdaState newState)
    {
        Populate(newOptions);
        state = newState;
        if (!forceClose)
            return;
        SetCloseButtonActive(true);
        if (closeXButton != null)
            closeXButton.Object.SetActive(true);
    }

    protected override void OnEnable() => zararOda.ShowZararOda(state);

    protected override void OnStart()
    {
        base.OnStart();
        ZararOdaPanel.Speak(messageContainer);
    }
}
