using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>How a figure is built: its bones, its parts in drawing order, what they can wear, and its moves. Read once, shared by all such figures.</summary>
public sealed class FigureRig
{
    /// <summary>The skin that every figure has.</summary>
    public const string Original = "Original";

    private const string Folder = "figures";

    /// <summary>A list of players shows ever new people; those that nobody looks at any more needn't stay.</summary>
    private const int MostLooks = 300;

    private static readonly Dictionary<string, FigureRig?> s_rigs = [];

    /// <summary>What others are built upon, and the shelves of the wardrobe.</summary>
    private static readonly Dictionary<string, RigFile?> s_files = [];

    private readonly RigFile _file;
    private readonly Dictionary<string, Look> _looks = [];
    private readonly Dictionary<string, Move> _moves = [];
    private readonly Palette _palette = new();

    static FigureRig() => AssetFiles.Changed += () =>
    {
        s_rigs.Clear();
        s_files.Clear();
    };

    private FigureRig(string name, RigFile file)
    {
        (Name, _file) = (name, file);
        foreach (var (color, value) in file.Colors)
            _palette.Set(color, value);
        var bones = new List<Bone>();
        foreach (var words in file.Bones.Select(b => b.Split(' ', StringSplitOptions.RemoveEmptyEntries)))
        {
            float Number(int at) => words.Length > at ? float.Parse(words[at], CultureInfo.InvariantCulture) : 0;
            bones.Add(new Bone(words[0], bones.FindIndex(b => b.Name == words[1]), Number(2), Number(3), Number(4), Number(5)));
        }
        Bones = [.. bones];
        Parts = [.. file.Parts.Select(ReadPart)];
    }

    public string Name { get; }

    public IEnumerable<string> SkinNames => _file.Skins.Keys;

    public IEnumerable<string> MoveNames => _file.Moves.Keys;

    public IEnumerable<string> FaceNames => _file.Faces.Keys;

    internal Bone[] Bones { get; }

    internal Part[] Parts { get; }

    /// <summary>Names of all figures that there are.</summary>
    public static IEnumerable<string> Names => AssetFiles.Names(Folder, "*.json");

    /// <summary>Null, with a line in the log, if there is no such figure.</summary>
    public static FigureRig? Get(string name)
    {
        if (s_rigs.TryGetValue(name, out var known))
            return known;
        var file = Read(name);
        return s_rigs[name] = file is null ? null : new FigureRig(name, file);
    }

    /// <summary>Whether a member of <see cref="Figure"/> can have this value.</summary>
    internal bool Knows(string member, string name) => member switch
    {
        nameof(Figure.Skin) => name[0] == '@' || _file.Skins.ContainsKey(name),
        nameof(Figure.View) => _file.Views.ContainsKey(name),
        nameof(Figure.Face) => _file.Faces.ContainsKey(name),
        nameof(Figure.Idle) or nameof(Figure.Habits) => _file.Moves.ContainsKey(name),
        _ => true,
    };

    /// <summary>Most figures make few of all their moves, so each is read when it is first asked for.</summary>
    internal Move? Move(string name)
    {
        if (!_moves.TryGetValue(name, out var move) && _file.Moves.TryGetValue(name, out var data))
            _moves[name] = move = new Move(name, data, this);
        return move;
    }

    internal SKRect View(string name)
    {
        var view = _file.Views.GetValueOrDefault(name) ?? _file.Views.GetValueOrDefault("") ?? [-100, -100, 200, 200];
        return SKRect.Create(view[0], view[1], view[2], view[3]);
    }

    /// <summary>All that a figure may paint while it fills its box with this view: bounces, hats and what raised hands hold go beyond it, but nothing below.</summary>
    internal SKRect Reach(SKRect view)
    {
        var whole = View("");
        var reach = SKRect.Union(view, SKRect.Inflate(whole, whole.Height * 0.29f, whole.Height * 0.17f));
        reach.Top = Math.Min(reach.Top, view.Top - (whole.Height * 0.1f)); // Who stands away because of a high hat jumps all the same.
        reach.Bottom = view.Bottom;
        return reach;
    }

    /// <summary>
    /// The skin of this name, with more worn over it, from the front or from behind. "@anything" is a person made up by chance, always the same
    /// for the same name.
    /// </summary>
    internal Look Look(string skin, string extra, bool behind)
    {
        var key = $"{skin} {extra} {behind}";
        if (_looks.TryGetValue(key, out var known))
            return known;
        if (_looks.Count == MostLooks)
            _looks.Clear();
        return _looks[key] = NewLook(skin, extra, behind);
    }

    /// <summary>One that isn't kept, for who is painted only once.</summary>
    internal Look NewLook(string skin, string extra, bool behind)
    {
        string worn;
        if (skin.StartsWith('@'))
            worn = Chosen(_file.Crowd, skin);
        else if (!_file.Skins.TryGetValue(skin, out worn!))
            Log.Info($"{Name} has no skin \"{skin}\" and wears \"{Original}\".");
        return new Look(this, _file, _palette, $"{_file.Skins.GetValueOrDefault(Original)} {worn} {extra}", behind);
    }

    internal string Face(string name) => _file.Faces.GetValueOrDefault(name, "");

    internal int BoneIndex(string name) => Array.FindIndex(Bones, b => b.Name == name) is >= 0 and var found
        ? found
        : throw new FormatException($"{Name} has no bone \"{name}\".");

    internal int PartIndex(string name) => Array.FindIndex(Parts, p => p.Name == name);

    internal float Rest(int bone, Channel channel) => channel switch
    {
        Channel.X => Bones[bone].X,
        Channel.Y => Bones[bone].Y,
        Channel.Angle => Bones[bone].Angle,
        Channel.Bend => Bones[bone].Bend,
        _ => 0,
    };

    private static RigFile? Read(string name)
    {
        if (s_files.TryGetValue(name, out var known))
            return known;
        var file = s_files[name] = AssetFiles.ReadJson<RigFile>($"{Folder}/{name}.json");
        foreach (var shelf in file?.Wardrobe ?? [])
        {
            if (Read($"wardrobe/{shelf}") is { } more)
                file!.Inherit(more);
        }
        if (file?.Base is { } parent && Read(parent) is { } inherited)
            file.Inherit(inherited);
        return file;
    }

    private Part ReadPart(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var names = words[0].Split(':');
        var bones = words[1].Split('>');
        var follows = names.Length > 1 ? Array.FindIndex(_file.Parts, p => p.Split(' ', ':')[0] == names[1]) : -1;
        return new Part(names[0], follows, BoneIndex(bones[0]), bones.Length > 1 ? BoneIndex(bones[1]) : -1,
            words.Contains("local"), words.Contains("flip"), words.Contains("framed"));
    }

    private static string Chosen(string choices, string name)
    {
        var worn = new List<string>();
        foreach (var choice in choices.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var sign = choice.IndexOfAny(['=', ':']);
            var options = choice[(sign + 1)..].Split(',');
            worn.Add(choice[..(sign + 1)] + options[Hash(name + choice[..sign]) % (uint)options.Length]);
        }
        return string.Join(' ', worn);
    }

    /// <summary>The same on every machine and in every run, unlike the hash code of a string.</summary>
    private static uint Hash(string text)
    {
        var hash = 2166136261u;
        foreach (var letter in text)
            hash = (hash ^ letter) * 16777619;
        hash ^= hash >> 15;
        hash *= 0x85EBCA6B;
        return hash ^ (hash >> 13);
    }
}

internal readonly record struct Bone(string Name, int Parent, float X, float Y, float Angle, float Bend);

/// <param name="Follows">The part whose variant it wears when the skin names none for it, or -1.</param>
/// <param name="To">Where a limb ends, or -1.</param>
internal readonly record struct Part(string Name, int Follows, int Bone, int To, bool Local, bool Flip, bool Framed)
{
    /// <summary>Drawings are shared by "hand_left" and "hand_right": both look under "hand".</summary>
    public string Family { get; } = Name.Split('_')[0];
}
