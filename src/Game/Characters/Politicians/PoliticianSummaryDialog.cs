/*
 * Explains the politicians in a dialog: Populate looks up its title and the heading and text of
 * its panel in the player's language, and must be called to fill them.
 */
namespace Quillfen;

/// <summary>Explains what politicians are good for.</summary>
public sealed class PoliticianSummaryDialog : BaseDialog
{
    public Text descriptionPanelTitle = null!;
    public Text descriptionPanelDescription = null!;

    public void Populate()
    {
        var texts = LocalizationManager.instance;
        SetTitleText(texts.GetText("politician_summary_dialog_title"));
        descriptionPanelTitle.Value = texts.GetText("politician_summary_dialog_description_panel_title");
        descriptionPanelDescription.Value = texts.GetText("politician_summary_dialog_description_panel_desc");
    }
}
