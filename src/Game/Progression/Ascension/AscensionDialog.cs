namespace Quillfen;

/// <summary>The foot of the long stairs. Who has been up there before goes at once.</summary>
public sealed class AscensionDialog : BaseDialog
{
    public Text infoLabel = null!;

    /// <summary>What it is worth, before it says what it takes.</summary>
    public Text giftLabel = null!;

    /// <summary>One for each of the first ascensions.</summary>
    public List<Image> tier = null!;
    public SKColor nextTierColor = SKColors.White;
    public SKColor otherTierColor = SKColors.White;

    public void Populate()
    {
        var next = AscensionManager.instance.GetAscensionLevel(GameMode.None) + 1;
        infoLabel.Value = LocalizationManager.instance.GetText("AscensionDialog_Info", new()
        {
            ["level"] = StringUtil.AddCommasAtThousands(next),
        });
        var gifts = AscensionManager.DescribeGifts(next);
        giftLabel.Value = gifts == "" ? LocalizationManager.instance.GetText("ascension_no_gift") : gifts;
        for (var i = 0; i < tier.Count; i++)
            tier[i].Color = i == Math.Min(next, tier.Count) - 1 ? nextTierColor : otherTierColor;
    }

    public void OnAscendClick()
    {
        Close();
        if (AscensionManager.instance.IsPostAscension())
            AscensionManager.instance.Ascend();
        else
            DialogManager.instance.StackDialog<AscensionConfirmDialog>();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Populate();
    }
}
