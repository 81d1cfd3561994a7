namespace Bandwagon.Engine;

/// <summary>The motions of scene objects, one call each.</summary>
public static class Motions
{
    public static Tween ScaleTo(this SceneObject o, float scale, float seconds, Curve? curve = null)
    {
        var from = o.Scale;
        return Tween.Value(o, 0, 1, seconds, t => o.Scale = Vector2.Lerp(from, new Vector2(scale), t), curve, "scale");
    }

    /// <summary>Lets it spring up from half its size.</summary>
    public static Tween SpringIn(this SceneObject o, float seconds) => o.MovePicture(seconds, (picture, share) =>
    {
        o.Scale = new Vector2(0.5f + (Ease.OutBack(share) / 2));
        picture.Color = SKColors.White.WithAlpha((byte)(Math.Min(share * 3, 1) * 255));
    });

    /// <summary>Lets it glide to its size from a part or a multiple of it, in width and height.</summary>
    public static Tween ResizeFrom(this SceneObject o, Vector2 scale, float seconds) =>
        o.MovePicture(seconds, (_, share) => o.Scale = Vector2.Lerp(scale, Vector2.One, Ease.OutExpo(share)));

    public static Tween MoveTo(this SceneObject o, Vector2 position, float seconds, Curve? curve = null)
    {
        var from = o.Position;
        return Tween.Value(o, 0, 1, seconds, t => o.Position = from + ((position - from) * t), curve, "move");
    }

    public static Tween RotateTo(this SceneObject o, float degrees, float seconds, Curve? curve = null) =>
        Tween.Value(o, o.Rotation, degrees, seconds, r => o.Rotation = r, curve, "rotate");

    /// <summary>Fades the object's <see cref="Group"/>, which it gets if it has none.</summary>
    public static Tween FadeTo(this SceneObject o, float alpha, float seconds, Curve? curve = null)
    {
        var group = o.GetComponent<Group>() ?? o.AddComponent<Group>();
        return Tween.Value(o, group.Alpha, alpha, seconds, a => group.Alpha = a, curve, "fade");
    }

    public static Tween ColorTo(this Graphic graphic, SKColor color, float seconds, Curve? curve = null)
    {
        var from = graphic.Color;
        return Tween.Value(graphic, 0, 1, seconds, t => graphic.Color = Brush.Mix(from, color, t), curve, "color");
    }

    /// <summary>Lights up in a colour and goes back to what it was.</summary>
    public static Tween Flash(this Graphic graphic, SKColor color, float seconds = 0.4f) =>
        Tween.Value(graphic, 1, 0, seconds, share => graphic.Wash = color.WithAlpha((byte)(color.Alpha * share)), Ease.OutQuad, "wash");

    public static void CancelMotions(this SceneObject o) => Tween.CancelAll(o);

    /// <summary>As one picture until it is done: see <see cref="OnePicture"/>.</summary>
    private static Tween MovePicture(this SceneObject o, float seconds, Action<OnePicture, float> show)
    {
        var picture = o.GetComponent<OnePicture>() ?? o.AddComponent<OnePicture>();
        Show(0);
        return Tween.Value(o, 0, 1, seconds, Show, null, "scale");

        void Show(float share)
        {
            picture.Enabled = share < 1;
            show(picture, share);
        }
    }
}
