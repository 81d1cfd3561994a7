namespace Quillfen;

/// <summary>The build and the player's profile, for developers.</summary>
public sealed partial class StatsDialog : BaseDialog
{
    public void Populate()
    {
    }
}
