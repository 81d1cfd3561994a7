namespace Quillfen;

/// <summary>The first steps of a new player. They are played in this order, but for the last two, which change places.</summary>
public enum FTUETutorialStep
{
    None = 0,
    FirstInvestment = 1,
    SecondInvestment = 2,
    RankUp = 3,
    SelectCandidate = 4,
    TapCandidate = 5,
    WrapUp = 6,
    ForceUpgrade = 7,
}
