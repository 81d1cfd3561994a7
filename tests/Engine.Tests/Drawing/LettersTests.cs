/*
 * Checks text that is drawn letter by letter: at rest it must match plain `Text` byte for byte,
 * and an animation must bring the letters in one by one; `Make` builds the component, and time
 * passes only through `Frames` and `Seconds`.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class LettersTests : Canvas
{
    [Fact]
    public void At_rest_they_look_like_the_text_and_each_moves_alone()
    {
        var letters = Make("HIT");
        Frames();
        var box = new Vector2(100, 40);
        var plain = Box("text", null, 0, 0, 100, 40).AddComponent<Text>(t => t.Value = "HIT");
        Assert.Equal(Draw(plain, box).Bytes, Draw(letters, box).Bytes);

        letters.Each[1].Position = new Vector2(0, 60);
        Frames();
        var ink = Ink(Draw(letters, box, around: 100));
        // Moving the middle letter down by 60 stretches the ink to 60 plus one letter's height of
        // roughly 14.
        Assert.InRange(ink.Bottom - ink.Top, 70, 80);
        Assert.True(letters.Reach(box).Bottom > 80, "What moved away would not be painted.");

        letters.Value = "GO";
        Frames();
        Assert.Equal(2, letters.Each.Count);
        Assert.InRange(Ink(Draw(letters, box, around: 100)).Height, 10, 20);
    }

    [Fact]
    public void With_an_animation_they_come_one_after_the_other_and_again_when_asked()
    {
        Assets.Write("animations/drop.anim", "Drop\n  . position 0:0,-50 0.1:0,0");
        var letters = Make("A TO Z", l => (l.Animation, l.Gap) = ("drop", 0.2f));
        int Count() => letters.Each.Count(l => l.ActiveSelf);
        Frames(2);
        Assert.Equal((4, 1), (letters.Each.Count, Count()));
        // Letters start at about 0, 0.2, 0.4 and 0.6 seconds, so three are active now. The third
        // is still dropping until 0.5, hence only the first two are checked for rest.
        Seconds(0.45);
        Assert.Equal(3, Count());
        Assert.All(letters.Each.Take(2), l => Assert.Equal(Vector2.Zero, l.Position));
        Seconds(0.5);
        Assert.Equal(4, Count());
        letters.Play();
        Frames();
        Assert.Equal(1, Count());
        Assert.Empty(Errors);
    }

    private static Letters Make(string value, Action<Letters>? set = null) => Box("letters", null, 0, 0, 100, 40).AddComponent<Letters>(l =>
    {
        l.Value = value;
        set?.Invoke(l);
    });
}
