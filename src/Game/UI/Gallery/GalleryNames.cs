using System.Numerics;

namespace Quillfen;

/// <summary>What the engine knows by name, kind by kind. The gallery's lists are made from it, so whatever is new shows up in them by itself.</summary>
public static class GalleryNames
{
    static readonly Vector2 s_largest = new(132, 72);

    static readonly Dictionary<string, Func<IEnumerable<string>>> s_kinds = new()
    {
        ["colours"] = () => Theme.ColorNames,
        ["texts"] = () => Theme.TextStyleNames,
        ["shapes"] = () => Sprites.Names.Where(n => Sprites.Get(n).Stretches).Select(WithSize),
        ["icons"] = () => Sprites.Names.Where(n => IsIcon(Sprites.Get(n))),
        ["badges"] = () => Sprites.Names.Where(n => Sprites.Get(n) is { Stretches: false } sprite && !IsIcon(sprite)),
        ["curves"] = () => typeof(Ease).GetFields().Select(f => f.Name),
        ["figures"] = () => FigureRig.Names,
        ["effects"] = () => ParticleSystem.EffectNames,
        ["sounds"] = () => SoundLibrary.Names,
    };

    public static IEnumerable<string> Of(string kind) => s_kinds[kind]();

    /// <summary>What a figure can wear and do.</summary>
    public static IEnumerable<string> Of(string kind, FigureRig rig) => kind switch
    {
        "skins" => rig.SkinNames,
        "moves" => rig.MoveNames,
        "faces" => rig.FaceNames,
        _ => Of(kind),
    };

    /// <summary>Shapes can have any size; here their own, or as much of it as there is room for.</summary>
    static string WithSize(string sprite)
    {
        var size = Vector2.Min(Sprites.Get(sprite).Size, s_largest);
        return $"{sprite} size={size.X:0},{size.Y:0}";
    }

    static bool IsIcon(Sprite sprite) => !sprite.Stretches && sprite.Size.X <= 24;
}
