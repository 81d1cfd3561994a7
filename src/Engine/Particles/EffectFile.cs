namespace Bandwagon.Engine;

/// <summary>An effect as it stands in assets/particles/NAME.json. Lengths are stage units, angles degrees clockwise from the right.</summary>
internal sealed class EffectFile
{
    private const string Folder = "particles";

    private static readonly Dictionary<string, EffectFile> s_effects = [];

    static EffectFile() => AssetFiles.Changed += s_effects.Clear;

    /// <summary>How long it gives out particles; they live on.</summary>
    public float Seconds { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>Pictures a second; slow effects need fewer.</summary>
    public int Frames { get; set; } = 60;

    public EmitterFile[] Emitters { get; set; } = [];

    public static IEnumerable<string> Names => AssetFiles.Names(Folder, "*.json");

    /// <summary>An unknown or unreadable effect is one without emitters, with a line in the log.</summary>
    public static EffectFile Get(string name) => s_effects.TryGetValue(name, out var known)
        ? known
        : s_effects[name] = AssetFiles.ReadJson<EffectFile>($"{Folder}/{name}.json") ?? new EffectFile();
}

/// <summary>Gives out particles of one kind. Pairs of numbers are ranges that each particle chooses from.</summary>
internal sealed class EmitterFile
{
    private Track? _sizes;
    private Track? _fades;

    /// <summary>One or more sprites of assets/particles/sprites, by chance.</summary>
    public string[] Sprites { get; set; } = ["coin"];

    /// <summary>Colours for sprites that are drawn in "tint", by chance; names of the theme count too.</summary>
    public string[] Colors { get; set; } = ["#FFF"];

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    /// <summary>"time count" pairs: that many at once.</summary>
    public string Bursts { get; set; } = "";

    /// <summary>Middle and size of the place they come from, as shares of the object's box.</summary>
    public float[] Place { get; set; } = [0.5f, 0.5f, 0, 0];

    public float[] Life { get; set; } = [1, 1];

    public float[] Speed { get; set; } = [0, 0];

    public float[] Angle { get; set; } = [0, 360];

    public float Gravity { get; set; }

    /// <summary>Share of the speed that the air takes in a second, about.</summary>
    public float Drag { get; set; }

    /// <summary>How far they swing to the sides while falling.</summary>
    public float Flutter { get; set; }

    public float[] Spin { get; set; } = [0, 0];

    public float[] Size { get; set; } = [20, 20];

    /// <summary>Share of the size over the life, from 0 to 1.</summary>
    public string Sizes { get; set; } = "0 .4, .1 1, .8 1, 1 0";

    /// <summary>Opacity over the life.</summary>
    public string Fades { get; set; } = "0 1";

    /// <summary>Leads them to the system's target by the end of their life: 1 all the time, 2 and more rather towards the end; 0 lets them fly.</summary>
    public float Homing { get; set; }

    /// <summary>They stay behind when the object moves on.</summary>
    public bool Trails { get; set; }

    public (float Time, int Count)[] BurstList =>
        field ??= Bursts == "" ? [] : [.. Track.Keys(Bursts).Select(k => (Track.Number(k[0]), (int)Track.Number(k[1])))];

    public float SizeAt(float age) => (_sizes ??= new Track(Sizes)).At(age);

    public float FadeAt(float age) => (_fades ??= new Track(Fades)).At(age);
}
