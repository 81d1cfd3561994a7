using System.Text.RegularExpressions;

namespace Quillfen;

/// <summary>Something of the engine together with the lines of template text that make it.</summary>
public sealed partial class GallerySample : Component
{
    public Text? titleText;
    public SceneObject place = null!;
    public Text codeText = null!;

    public string Title = "";

    /// <summary>Another file that belongs to it, and is shown below its own lines.</summary>
    public string File = "";

    /// <summary>What it stands on, where that can be chosen.</summary>
    public Image? Ground;

    /// <summary>Builds it from its lines, in place of what was there.</summary>
    public void Make(string code)
    {
        place.DestroyChildren();
        Template.Of(code).Build(place);
        ShowCode(code);
    }

    /// <summary>Shows the lines, coloured by what their words are.</summary>
    public void ShowCode(string code)
    {
        if (File != "")
            code += $"\n\n# {File}\n{AssetFiles.ReadText(File)?.TrimEnd()}";
        codeText.Value = Word().Replace(code, Paint);
    }

    protected override void OnCreate()
    {
        if (titleText == null)
            return;
        titleText.Value = Title;
        titleText.Object.SetActive(Title != "");
    }

    static string Paint(Match word) => word switch
    {
        { Groups: [_, { Success: true }, ..] } => $"<color=haze>{word}</color>",
        { Groups: [_, _, { Success: true }, ..] } => $"<b>{word}</b>",
        { Groups: [_, _, _, { Success: true }, ..] } => $"<color=steel>{word}</color>",
        { Value: ['.' or '@' or (>= 'A' and <= 'Z'), ..] } => $"<color=butter>{word}</color>",
        _ => word.Value.Replace("<", "<b><</b>"), // A lone sign begins no tag.
    };

    /// <summary>A comment; the name that begins a line; a key; a word or a value.</summary>
    [GeneratedRegex("""((?<=^|\s)#.*$)|(^\s*\S+)|([\w.]+=)|"(?:\\.|[^"\\])*"|\S+""", RegexOptions.Multiline)]
    private static partial Regex Word();
}
