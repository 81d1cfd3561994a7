namespace Quillfen;

/// <summary>Offers a sponsor's film that helps one lobby.</summary>
public sealed partial class AdHocAdButton : Component
{
    /// <summary>Server time of the last tap on it.</summary>
    public int lastButtonClickTime;
}
