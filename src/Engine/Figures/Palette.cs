using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>
/// Colours by name, as drawings ask for them: "skin", "#FFC233", "none". Each minus after the name is a shade darker, each plus one lighter,
/// so that one colour is enough for a coat with its folds.
/// </summary>
public sealed class Palette(Palette? parent = null)
{
    private readonly Dictionary<string, string> _named = [];

    public void Set(string name, string color) => _named[name] = color;

    public SKColor this[string name] => Find(name, 0);

    /// <summary>The colours of a text like "skin+|skin-/.5": from top to bottom, all as see-through as the share after the slash.</summary>
    public SKColor[] Colors(string text)
    {
        var slash = text.IndexOf('/');
        var alpha = slash < 0 ? 1 : float.Parse(text[(slash + 1)..], CultureInfo.InvariantCulture);
        return [.. (slash < 0 ? text : text[..slash]).Split('|').Select(name => this[name]).Select(c => c.WithAlpha((byte)(c.Alpha * alpha)))];
    }

    private SKColor Find(string name, int depth)
    {
        var plain = name.TrimEnd('+', '-');
        var color = plain.StartsWith('#') ? Theme.Color(plain) : plain == "none" ? SKColors.Transparent : Named(plain, depth);
        foreach (var step in name.AsSpan(plain.Length))
            color = step == '-' ? Darker(color) : Lighter(color);
        return color;
    }

    private SKColor Named(string name, int depth)
    {
        // A name may stand for another one ("sleeve" for "cloth"), but not for itself.
        for (var palette = this; palette is not null && depth < 8; palette = palette.Parent)
        {
            if (palette._named.TryGetValue(name, out var value))
                return Find(value, depth + 1);
        }
        Log.Warning($"No colour is called \"{name}\".");
        return SKColors.Magenta;
    }

    private Palette? Parent { get; } = parent;

    /// <summary>Weak channels fall faster than the strong one, and grey turns towards blue: shadows stay colourful.</summary>
    private static SKColor Darker(SKColor color)
    {
        var strongest = Math.Max(1f, Math.Max(color.Red, Math.Max(color.Green, color.Blue)));
        var weakest = Math.Min(color.Red, Math.Min(color.Green, color.Blue));
        var grey = Math.Clamp(1 - (4 * (strongest - weakest) / strongest), 0, 1);
        byte Channel(byte value, float ofGrey) => (byte)(value * (((0.70f + (0.20f * value / strongest)) * (1 - grey)) + (ofGrey * grey)));
        return new SKColor(Channel(color.Red, 0.87f), Channel(color.Green, 0.90f), Channel(color.Blue, 0.97f), color.Alpha);
    }

    private static SKColor Lighter(SKColor color)
    {
        static byte Channel(byte value) => (byte)(value + ((255 - value) * 0.24f));
        return new SKColor(Channel(color.Red), Channel(color.Green), Channel(color.Blue), color.Alpha);
    }
}
