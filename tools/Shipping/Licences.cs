/*
 * Gathers packages from the game's files and writes a list of them, followed by their licence
 * texts. Each file leads to the nearest folder above it with a .nuspec, and that folder is read
 * into a Package. A text that several packages share is written once, under all their names. MIT
 * packages without a text of their own borrow the permission from another, so all packages are
 * read before any text is put together.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Bandwagon.Shipping;

/// <summary>One text with the licences of all packages that are in the game, as the packages tell them.</summary>
public static partial class Licences
{
    private const string Rule = "================================================================================";

    /// <param name="files">Where the game's files come from. Some are its own.</param>
    /// <param name="to">The text to write.</param>
    /// <param name="title">Its first line.</param>
    public static void Write(IEnumerable<string> files, string to, string title)
    {
        // OfType drops the nulls of files outside any package, and Distinct keeps one folder
        // however many files came from it.
        var packages = files.Select(FindPackage).OfType<string>().Distinct().Select(Package.Read).OrderBy(package => package.Name, StringComparer.OrdinalIgnoreCase).ToList();
        var usual = packages.Where(package => package.Licence == "MIT").SelectMany(package => package.Texts).Select(text => Permission().Match(text).Value)
            .FirstOrDefault(permission => permission != "");
        using var writer = new StreamWriter(to);
        writer.WriteLine(title);
        writer.WriteLine();
        writer.WriteLine("It stands on the work of others. These are in it, each with its makers and its licence; the licences themselves follow.");
        writer.WriteLine();
        packages.ForEach(package => writer.WriteLine($"{package.Name} {package.Version} ({package.Licence}): {package.Owner}"));
        var texts = packages.SelectMany(package => package.GetTexts(usual).Select(text => (package.Name, Text: text))).GroupBy(text => text.Text, text => text.Name);
        foreach (var text in texts)
        {
            // One package may hold the same text in two files, so its name is made distinct here.
            writer.WriteLine($"\n{Rule}\n{string.Join(", ", text.Distinct())}\n{Rule}\n");
            writer.WriteLine(text.Key);
        }
    }

    /// <summary>The folder of the package that holds a file; null if none does.</summary>
    private static string? FindPackage(string file)
    {
        // Without the trim, "pkg/" and "pkg" would count as two packages.
        var folder = Directory.Exists(file) ? file.TrimEnd('/', '\\') : Path.GetDirectoryName(file);
        // Climbs until a .nuspec turns up; above the root the folder becomes null.
        while (folder is not null && !Directory.EnumerateFiles(folder, "*.nuspec").Any())
            folder = Path.GetDirectoryName(folder);
        return folder;
    }

    [GeneratedRegex("Permission is hereby granted, .*", RegexOptions.Singleline)]
    private static partial Regex Permission();

    /// <summary>
    /// Texts may be empty. GetTexts then builds one for MIT from Owner and the borrowed permission,
    /// and throws for any other licence.
    /// </summary>
    private sealed record Package(string Name, string Version, string Owner, string Licence, string[] Texts)
    {
        /// <summary>
        /// Must be upper case, as file names are raised before they are compared: "License.txt" is
        /// found as "LICENSE".
        /// </summary>
        private static readonly string[] s_names = ["LICENSE", "LICENCE", "OFL", "NOTICE", "THIRD-PARTY-NOTICES"];

        public static Package Read(string folder)
        {
            // Keyed by local name, so the XML namespace of the .nuspec doesn't matter. A lookup
            // gives an empty sequence for a missing element.
            var data = XDocument.Load(Directory.EnumerateFiles(folder, "*.nuspec").First()).Root!.Elements().First().Elements()
                .ToLookup(e => e.Name.LocalName, e => e.Value.Trim());
            // Line endings and outer blanks are evened out so that equal licences fall into one
            // group.
            var texts = Directory.GetFiles(folder).Where(file => s_names.Contains(Path.GetFileNameWithoutExtension(file).ToUpperInvariant())).Order(StringComparer.Ordinal)
                .Select(file => File.ReadAllText(file).ReplaceLineEndings("\n").Trim());
            return new(data["id"].First(), data["version"].First(), data["copyright"].Append(data["authors"].First()).First(), data["license"].FirstOrDefault() ?? "", [.. texts]);
        }

        /// <summary>Who names a usual licence often leaves out its text.</summary>
        public IEnumerable<string> GetTexts(string? usual) => Texts.Length > 0 ? Texts
            : Licence == "MIT" && usual is not null ? [$"{(Owner.StartsWith("Copyright", StringComparison.Ordinal) ? "" : "Copyright (c) ")}{Owner}\n\n{usual}"]
            : throw new InvalidOperationException($"{Name} doesn't tell its licence.");
    }
}
