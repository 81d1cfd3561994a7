/*
 * Builds one entry per page when created, and marks the current one whenever the gallery's index
 * changes.
 */
namespace Quillfen;

/// <summary>The pages of the gallery by title; a press turns to one.</summary>
public sealed class GalleryContents : Component
{
    protected override void OnCreate()
    {
        var gallery = Object.GetComponentInParent<Gallery>()!;
        for (var i = 0; i < gallery.Pages.Length; i++)
        {
            // The handlers keep this copy; they would share the loop's i, which ends at
            // Pages.Length.
            var page = i;
            var entry = Template.Build("GalleryEntry", Object);
            entry.Name = entry.GetComponentInChildren<Text>(includeInactive: true)!.Value = gallery.Page(page).Title;
            entry.GetComponent<Button>()!.OnClick.Add(() => gallery.View.ShowPage(page));
            void Mark(int index) => entry.GetComponent<Image>()!.Sprite = index == page ? "bar-gold" : "pill-light";
            gallery.View.OnIndexChanged.Add(Mark);
            // Marks the current page at once, without waiting for a change.
            Mark(gallery.View.Index);
        }
    }
}
