/*
 * Fills the title and the numbered help texts from the localization whenever the panel is enabled.
 */
namespace Quillfen;

/// <summary>Explains the wardrobe in a few numbered words.</summary>
public sealed class EnchantmentHelpPanel : Component
{
    public Text Title = null!;
    public Text[] Subtitles = [];
    public Text[] HelpText = [];

    protected override void OnEnable()
    {
        var texts = LocalizationManager.instance;
        Title.Value = texts.GetText("enchant_help_title");
        // Subtitles sets the count, from 0 up, so HelpText needs at least as many entries.
        for (var i = 0; i < Subtitles.Length; i++)
        {
            Subtitles[i].Value = texts.GetText(FormattableString.Invariant($"enchant_help_subtitle_{i}"));
            HelpText[i].Value = texts.GetText(FormattableString.Invariant($"enchant_help_text_{i}"));
        }
    }
}
