namespace Quillfen;

/// <summary>The same for those who get there by taking followers home.</summary>
public sealed class PoliticianSystemActiveByClaimTutorial : PoliticianSystemActiveTutorial
{
    protected override string textPrefix => "politician_system_active_by_claim_tutorial_step";

    protected override Steps WaitForActivation()
    {
        do
            yield return StartStep(Until(RetirementManager.instance.OnRetireByClaim));
        while (!IsDue());
    }
}
