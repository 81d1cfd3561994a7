using System.Globalization;

namespace Quillfen;

// Effects on the candidate and on elections.

/// <summary>While it is on, the candidate's page elects by itself up to the level that was reached before.</summary>
public sealed class CandidateAutoElectEffect : BaseEffect;

/// <summary>Gives levels when its spell is cast. They stay.</summary>
public sealed class GrantCandidateLevels : BaseEffect
{
    public static class Events
    {
        /// <summary>Raised with the number of levels to grant.</summary>
        public static readonly Callbacks<int> OnApply = new();

        public static void Apply(int levelAmount) => OnApply.Raise(levelAmount);
    }

    protected override void OnApply()
    {
        if (!restored)
            Events.Apply(GetOptionCount());
    }
}

/// <summary>Gives the levels that are missing to a certain one when its spell is cast. They stay.</summary>
public sealed class ProgressToLevel : BaseEffect
{
    public static class Events
    {
        /// <summary>Raised with the number of levels to grant.</summary>
        public static readonly Callbacks<int> OnApply = new();

        public static void Apply(int levelAmount) => OnApply.Raise(levelAmount);
    }

    protected override void OnApply()
    {
        if (restored)
            return;
        var missing = GetOptionCount() - CandidateManager.instance.GetCandidateLevel();
        if (missing > 0)
            Events.Apply(missing);
        else
            Log.Warning("Unable to apply spell progress to level. The candidate already reach the aimed level");
    }
}

/// <summary>An unseen hand taps the candidate so many times a second.</summary>
public sealed class SpellDefault1Effect : BaseEffect
{
    AutoClick? m_autoClick;

    protected override void OnApply()
    {
        if (CandidateDialog.instance == null)
        {
            Log.Warning("Candidate Dialog is missing.");
            return;
        }
        m_autoClick = CandidateDialog.instance.Object.AddComponent<AutoClick>();
        // Without taps the interval is endless.
        m_autoClick.Populate(1f / Math.Max(GetOptionPerSecond(), 0));
    }

    protected override void OnRemove()
    {
        if (m_autoClick != null)
            m_autoClick.Kill();
        m_autoClick = null;
        if (CandidateDialog.instance != null)
            CandidateDialog.instance.OnCandidateRelease();
    }

    public override string GetLocalizedDescription() =>
        Describe("spell_default_1", ("clicksPerSecond", GetOptionPerSecond().ToString(CultureInfo.InvariantCulture)));
}

/// <summary>A bonus on every investment that grows with the number of all.</summary>
public sealed class SpellDefault2Effect : BaseEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(Bonus(AllInvestments()), new SpellDefault2Modifier(id))];

    public override string GetLocalizedDescription() =>
        Describe("spell_default_2", ("bonus", Format(SpellDefault2Modifier.GetInvestmentBonusBoost())),
            ("duration", SpellManager.instance.GetSpellDuration("default_2").ToString(CultureInfo.InvariantCulture)));
}
