namespace Quillfen;

/// <summary>A page of the gallery. It reads its own file again, to show beside each sample the lines that make it.</summary>
public sealed class GalleryPage : Component
{
    public Text aboutText = null!;

    public string Title = "";

    /// <summary>What one should know about it.</summary>
    public string About = "";

    /// <summary>Puts it on the page itself, unless somebody tells it beside the page.</summary>
    public void ShowAbout(bool show) => aboutText.Object.SetActive(show && About != "");

    protected override void OnCreate()
    {
        aboutText.Value = About;
        var lines = (AssetFiles.List("templates", Object.Name + ".ui").Select(AssetFiles.ReadText).FirstOrDefault() ?? "").Split('\n');
        var at = 0;
        foreach (var sample in Object.GetComponentsInChildren<GallerySample>(includeInactive: true))
        {
            at = Array.FindIndex(lines, at, l => l.Contains($"@{nameof(GallerySample)}", StringComparison.Ordinal)) + 1;
            if (at == 0)
                return; // Not written on this page.
            var code = lines[at..].TakeWhile(l => Indent(l) > Indent(lines[at - 1])).ToArray();
            var edge = code.Select(Indent).DefaultIfEmpty().Min();
            sample.ShowCode(string.Join('\n', code.Select(l => l[edge..])));
        }
    }

    static int Indent(string line) => line.Length - line.TrimStart().Length;
}
