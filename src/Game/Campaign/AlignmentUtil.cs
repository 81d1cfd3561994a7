namespace Quillfen;

/// <summary>The sides that lobbies, candidates and bonuses stand on.</summary>
public static class AlignmentUtil
{
    public const string ALL_ALIGNMENTS = "all";
    public const string IDEOLOGY_SPECIFIC_ALIGNMENTS = "ideology_specific";
    public const string ANY_ALIGNMENT = "any";
    public const string NEUTRAL_ALIGNMENT = "neutral";
    public const string LIBERAL_ALIGNMENT = "liberal";
    public const string CONSERVATIVE_ALIGNMENT = "conservative";

    public static List<string> GetAllAlignmentNames() => ConfigManager.instance.GetConfig<List<string>>("config", "alignments") ?? [];

    public static List<string> GetIdeologySpecificAlignmentNames() => [CONSERVATIVE_ALIGNMENT, LIBERAL_ALIGNMENT];

    public static string GetLocalizedAlignmentName(string alignmentName) => LocalizationManager.instance.GetText("alignment_name_" + alignmentName);

    /// <summary>The player has never chosen a side in the campaign. That choice is asked about, later ones aren't.</summary>
    public static bool IsFirstChoice() => GameManager.instance.gameMode == GameMode.Default
        && UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_ALIGNMENT_SELECT_ANY, GameMode.Default) <= 0;

    public static void ConfirmChoice(string alignmentName, Action onAccept) => DialogHelper.DisplayFancyConfirm(new()
    {
        titleText = LocalizationManager.instance.GetText("ConfirmAlignment_Title"),
        messageText = LocalizationManager.instance.GetText("ConfirmAlignment_Body", new() { ["name"] = GetLocalizedAlignmentName(alignmentName) }),
        acceptButtonCallback = onAccept,
        isDeliberate = false, // Both sides are as good, and the next campaign may choose the other one.
    }, ZararOdaState.Neutral_Idle);
}
