using System.Text.Json;

namespace Bandwagon.Engine;

/// <summary>
/// The sounds by name, made from text files of assets/sounds: "click" is click.json. Instruments that several of them share
/// stand in instruments.json. A missing or broken file is logged by its name and stands in as a short silence.
/// </summary>
/// <param name="read">Gives the text of a file by its name without ending, or null when there is none.</param>
public sealed class SoundLibrary(Func<string, string?> read)
{
    private const string Folder = "sounds";
    private const string InstrumentFile = "instruments";

    private readonly Dictionary<string, AudioClip> _clips = [];
    private Dictionary<string, Instrument>? _instruments;

    /// <summary>The sounds of the game.</summary>
    public SoundLibrary()
        : this(name => AssetFiles.ReadText(PathOf(AssetFiles.FindVariant(name, other => AssetFiles.Exists(PathOf(other))))))
    {
    }

    /// <summary>Names of all sounds that the game has.</summary>
    public static IEnumerable<string> Names => AssetFiles.Names(Folder, "*.json").Where(n => n != InstrumentFile);

    /// <summary>The clip of a name, always the same one.</summary>
    public AudioClip Get(string name)
    {
        if (_clips.TryGetValue(name, out var clip))
            return clip;
        try
        {
            clip = Make(name);
        }
        catch (FormatException e)
        {
            Log.Error($"Sound \"{name}\" stays silent: {e.Message}");
            clip = new AudioClip(name, AudioMixer.Rate, new short[AudioMixer.Rate / 10 * 2]);
        }
        return _clips[name] = clip;
    }

    private static string PathOf(string name) => $"{Folder}/{name}.json";

    private AudioClip Make(string name)
    {
        _instruments ??= Read(InstrumentFile).Instruments;
        var recipe = Read(name);
        var renderer = new SoundRenderer(recipe, _instruments);
        return new AudioClip(name, renderer.Rate, renderer.Frames, renderer.Render) { Variation = recipe.Variation };
    }

    private SoundRecipe Read(string name)
    {
        var text = read(name) ?? throw new FormatException($"there is no file {name}.json");
        try
        {
            return PlainJson.Read<SoundRecipe>(text);
        }
        catch (JsonException e)
        {
            throw new FormatException($"{name}.json: {e.Message}", e);
        }
    }
}
