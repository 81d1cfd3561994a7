/*
 * Reports endorsements as not ready and no skill as improvable, so
 * UpgradesDialog.RefreshEndorsements hides its container; the methods that take notice of events
 * change nothing.
 */
namespace Quillfen;

public sealed partial class EndorsementManager
{
    public bool IsReady() => false;

    public bool CanSkillUpAnyEndorsement() => false;

    public bool CanSkillUpEndorsement(EndorsementConfig endorsement) => false;

    /// <summary>The points that a retirement now would bring.</summary>
    public int potentialPoints => 0;

    public void OnRetire()
    {
    }

    public void OnPrestigeCurrencyChanged()
    {
    }

    public void ApplyEndorsementSkillsFromUserModel()
    {
    }
}
