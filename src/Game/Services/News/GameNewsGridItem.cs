/*
 * Shows one article by its id, which the dialog passes to Populate and which ends each text key
 * and the sprite's name.
 */
namespace Quillfen;

/// <summary>An article.</summary>
public sealed class GameNewsGridItem : Component
{
    public Text articleTitle = null!;
    public Text articleDesc = null!;

    /// <summary>Which part of the paper it stands in.</summary>
    public Text? sectionText;
    public Image? icon;

    public void Populate(string article)
    {
        var texts = LocalizationManager.instance;
        articleTitle.Value = texts.GetText("GameNewsTitle_" + article);
        articleDesc.Value = texts.GetText("GameNewsDesc_" + article);
        // Section and icon may be null, so a layout without them still works.
        if (sectionText != null)
            sectionText.Value = texts.GetText("GameNewsSection_" + article);
        if (icon != null)
            icon.Sprite = "news_" + article;
    }
}
