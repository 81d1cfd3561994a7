using System.Text;
using System.Text.RegularExpressions;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>
/// A language to try out layouts with, made from the English texts: vowels wear accents and every word is a third longer, "ÉÊLÈÈCTÎOÒN" for "ELECTION".
/// It can still be read, and whatever stays English on the screen doesn't come from the tables.
/// </summary>
public static partial class LongWords
{
    private const string Vowels = "aeiouAEIOU";
    private const string Accented = "âéîöüÂÉÎÖÜ";
    private const string Doubled = "àêïõûÀÊÏÕÛ";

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

    private static string Lengthen(string word)
    {
        var more = (int)Math.Round(word.Length / 3f);
        var longer = new StringBuilder();
        foreach (var letter in word)
        {
            var vowel = Vowels.IndexOf(letter);
            longer.Append(vowel < 0 ? letter : Accented[vowel]);
            if (vowel >= 0 && more-- > 0)
                longer.Append(Doubled[vowel]);
        }
        // A word with few vowels grows at its end.
        return longer.Append(char.IsUpper(word[^1]) ? 'N' : 'n', Math.Max(more, 0)).ToString();
    }

    private static string Quote(string cell) => $"\"{cell.Replace("\"", "\"\"").Replace("\n", "\\n")}\"";

    [GeneratedRegex(@"\{\{.*?\}\}|<[^>]*>|\p{L}+")]
    private static partial Regex Part();
}
