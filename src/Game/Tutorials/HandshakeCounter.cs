namespace Quillfen;

/// <summary>How many hands a beginner has shaken of those that the narrator asks for.</summary>
public sealed class HandshakeCounter : Component
{
    public ProgressBar bar = null!;
    public Text label = null!;

    public int goal { get; set; }

    protected override void Update()
    {
        var done = Math.Min(goal, BigInteger.ToInt32(UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_CLICKS, GameMode.None)));
        bar.Max = goal;
        bar.GlideTo(done);
        label.Value = LocalizationManager.instance.GetText("handshakes_done", new() { ["amount"] = $"{done}", ["goal"] = $"{goal}" });
    }
}
