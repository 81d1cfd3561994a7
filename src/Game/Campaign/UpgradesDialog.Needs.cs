namespace Quillfen;

public sealed partial class UpgradesDialog
{
    /// <summary>Equal to null while there is no page.</summary>
    public static UpgradesDialog instance { get; private set; } = null!;

    /// <summary>Prestige came without a retirement: the way to the endorsements may open.</summary>
    public void OnPrestigeCurrencyChanged()
    {
    }

    protected override void OnCreate() => instance = this;
}
