/*
 * Tells what the first ascension needs and brings, and carries it out when confirmed. OnStart
 * fills the text through Populate; confirming closes the dialog and then hands over to
 * AscensionManager.
 */
namespace Quillfen;

/// <summary>The last word before the first ascension, and what waits up there.</summary>
public sealed class AscensionConfirmDialog : BaseDialog
{
    public Text infoLabel = null!;

    public void Populate()
    {
        var (texts, ascension) = (LocalizationManager.instance, AscensionManager.instance);
        // Without a config both numbers read 0.
        var info = texts.GetText("AscensionConfirmDialog_Info", new()
        {
            ["level"] = StringUtil.AddCommasAtThousands(ascension.config?.minUnlockLevel ?? 0),
            ["pawns"] = StringUtil.AddCommasAtThousands(ascension.config?.firstTimeResourceBonusMultiplier ?? 0),
        });
        var bonus = ascension.GetFirstTimeTierOneResourceBonus();
        // A bonus of 0 gets no paragraph; otherwise it follows after two line breaks.
        if (bonus > 0)
            info = StringUtil.AppendWithNewLines(info, texts.GetText("AscensionConfirmDialog_Bonus", new() { ["bonus"] = StringUtil.AddCommasAtThousands(bonus) }), 2);
        infoLabel.Value = info;
    }

    public void OnConfirmClick()
    {
        Close();
        AscensionManager.instance.Ascend();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Populate();
    }
}
