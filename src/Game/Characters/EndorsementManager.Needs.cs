namespace Quillfen;

public sealed partial class EndorsementManager
{
    public bool IsReady() => false;

    public bool CanSkillUpAnyEndorsement() => false;

    public bool CanSkillUpEndorsement(EndorsementConfig endorsement) => false;
}
