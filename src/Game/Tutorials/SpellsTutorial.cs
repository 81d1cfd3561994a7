namespace Quillfen;

/// <summary>Keeps a hand on the first spell beside the candidate until the player has cast one.</summary>
public sealed class SpellsTutorial : ScriptedTutorial
{
    protected override Steps Play()
    {
        aim = AimAtFirstSpell;
        yield return Wait.Until(() => UserManager.instance.GetSavedStatAllValue("spell_cast_count_all", GameMode.None) > 0);
        OnFinished(true);
    }

    /// <summary>Not before the narrator has told of it.</summary>
    static TutorialAim? AimAtFirstSpell() =>
        TutorialManager.instance.IsFTUEFinished() && !TutorialManager.instance.IsTutorialActive(TutorialName.ELECTIONS)
            && CandidateDialog.instance != null && CandidateDialog.instance.spells.Object.GetComponentInChildren<SpellGridItem>() is { } spell
            ? new(spell.Object, null, fromAbove: true)
            : null;
}
