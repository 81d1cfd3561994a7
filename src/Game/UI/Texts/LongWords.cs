using System.Text;
using System.Text.RegularExpressions;

namespace Quillfen;

/// <summary>
/// A language to try out layouts with, made from the English texts: vowels wear accents and every word is a third longer, "ÉÊLÈÈCTÎOÒN" for "ELECTION".
/// It can still be read, and whatever stays English on the screen doesn't come from the tables.
/// </summary>
public static partial class LongWords
{
    const string VOWELS = "aeiouAEIOU";
    const string ACCENTED = "âéîöüÂÉÎÖÜ";
    const string DOUBLED = "àêïõûÀÊÏÕÛ";

    static readonly Func<string> s_english = LocalizationManager.readTable;

    /// <summary>The game speaks it. What is on the screen already may keep its words until it is filled again.</summary>
    public static bool areSpoken
    {
        get;
        set
        {
            field = value;
            LocalizationManager.readTable = value ? () => Translate(s_english()) : s_english;
            if (World.Exists && LocalizationManager.exists && LocalizationManager.instance.initialized)
                LocalizationManager.instance.LoadCSV(LocalizationManager.readTable());
        }
    }

    /// <summary>Translates all texts of a table; its keys and the names of its languages stay.</summary>
    public static string Translate(string table)
    {
        var reader = new ByteReader(Encoding.UTF8.GetBytes(table));
        var translated = new StringBuilder();
        for (var isHeader = true; reader.ReadCSV() is { } row; isHeader = false)
            translated.AppendJoin(',', row.Select((cell, column) => isHeader || column == 0 ? cell : Quote(TranslateText(cell)))).Append('\n');
        return translated.ToString();
    }

    /// <summary>Translates words; tags and the names of values stay.</summary>
    public static string TranslateText(string text) => Part().Replace(text, part => char.IsLetter(part.Value[0]) ? Lengthen(part.Value) : part.Value);

    static string Lengthen(string word)
    {
        var more = (int)Math.Round(word.Length / 3f);
        var longer = new StringBuilder();
        foreach (var letter in word)
        {
            var vowel = VOWELS.IndexOf(letter);
            longer.Append(vowel < 0 ? letter : ACCENTED[vowel]);
            if (vowel >= 0 && more-- > 0)
                longer.Append(DOUBLED[vowel]);
        }
        // A word with few vowels grows at its end.
        return longer.Append(char.IsUpper(word[^1]) ? 'N' : 'n', Math.Max(more, 0)).ToString();
    }

    static string Quote(string cell) => $"\"{cell.Replace("\"", "\"\"").Replace("\n", "\\n")}\"";

    [GeneratedRegex(@"\{\{.*?\}\}|<[^>]*>|\p{L}+")]
    private static partial Regex Part();
}
