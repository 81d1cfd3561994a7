namespace Quillfen;

/// <summary>Sells and uses the time warps of an event.</summary>
public sealed partial class TimeWarpPackButton : Component
{
    public void Populate(TimeWarpPack pack) => Object.SetActive(false);
}
