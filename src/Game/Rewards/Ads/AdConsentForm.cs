namespace Quillfen;

/// <summary>Tells what the sponsors know of the player, which is nothing, and asks whether this computer may remember the films.</summary>
public sealed class AdConsentForm : Component
{
    Action<bool?>? m_answer;

    /// <summary>Equal to null while nobody is asked.</summary>
    public static AdConsentForm instance { get; private set; } = null!;

    /// <summary>The answer is null if there was none.</summary>
    public static void Ask(Action<bool?> answer) => Template.Get(nameof(AdConsentForm)).Build<AdConsentForm>().m_answer = answer;

    public void OnYesClick() => Answer(true);

    public void OnNoClick() => Answer(false);

    protected override void OnCreate() => instance = this;

    protected override void OnDestroy() => Answer(null);

    void Answer(bool? answer)
    {
        var waiting = m_answer;
        m_answer = null;
        Object.Destroy();
        waiting?.Invoke(answer);
    }
}
