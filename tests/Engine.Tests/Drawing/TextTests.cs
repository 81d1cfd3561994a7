using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class TextTests : Canvas
{
    private static readonly Vector2 s_endless = new(float.PositiveInfinity);

    [Theory]
    [InlineData("one two three", "one two", 2)]
    [InlineData("one two three", "one two three", 1)]
    [InlineData("one two  ", "one two", 1)] // Blanks at the end need no room.
    [InlineData("mmmmmm", "mmm", 2)] // A word much longer than a line breaks anywhere,
    [InlineData("$232,296", "$232,29", 1)] // and one that is a little too long becomes smaller.
    [InlineData("well-known", "well-kn", 2)]
    [InlineData("one\n\ntwo", "one two", 3)]
    [InlineData("漢字漢字", "漢字", 2)]
    public void Lines_break_where_the_room_ends(string value, string asWideAs, int lines)
    {
        var room = Say(asWideAs).Measure(s_endless).X;
        var text = Say(value);
        text.Wrap = true;
        var size = text.Measure(new Vector2(room, 1000));
        Assert.Equal(lines, MathF.Round(size.Y / Say("x").Measure(s_endless).Y));
        Assert.InRange(size.X, 1, room);
    }

    /// <summary>40Oc looks like 400c otherwise.</summary>
    [Theory]
    [InlineData("$40Oc", true)]
    [InlineData("+3.5Oc%", true)]
    [InlineData("40Octets", false)]
    [InlineData("40 Oc", false)]
    [InlineData("Oc", false)]
    [InlineData("B35Oc7E", false)]
    public void The_unit_of_a_number_is_set_smaller(string value, bool isSmaller)
    {
        var plain = Say(value).Measure(s_endless).X;
        Text.Units.Add("Oc");
        var set = Say(value).Measure(s_endless).X;
        Text.Units.Clear();
        Assert.Equal(isSmaller, set < plain);
        Assert.Equal(value, Say(value).Words);
    }

    [Fact]
    public void No_date_is_torn_apart()
    {
        var text = Say("the 1/3/2027");
        text.Wrap = true;
        Assert.Equal(Say("1/3/2027").Measure(s_endless).X, text.Measure(new Vector2(Say("the 1/3/20").Measure(s_endless).X, 1000)).X);
    }

    [Theory]
    [InlineData("<b>Hi</b>", "Hi", "heavy")]
    [InlineData("<size=30>Hi</size>", "Hi", "body", 30)]
    [InlineData("<size='30'><b>Hi</b></size>", "Hi", "heavy", 30)]
    [InlineData("<color=#FF0000>Hi</color>", "Hi", "body", 0, "#FF0000")]
    [InlineData("<color='#FF000080'>Hi</color>", "Hi", "body", 0, "#FF000080")]
    [InlineData("$Greeting", "Hello", "body")]
    public void Tags_and_keys_stand_for_looks_and_texts(string value, string plain, string style, float size = 0, string color = "#FFFFFF")
    {
        Text.Translate = key => key == "Greeting" ? "Hello" : "?";
        var expected = Say(plain);
        (expected.Style, expected.FontSize, expected.Color) = (style, size, Theme.Color(color));
        Assert.Equal(Picture(expected).Bytes, Picture(Say(value)).Bytes);
    }

    [Theory]
    [InlineData("$1.284M", false)] // Money is no key,
    [InlineData("1 < 2, 3 > 2", false)] // and not all that has brackets is a tag.
    [InlineData("<i>Hi</i> </b>", false)]
    [InlineData("<b>Hi</b>", true)]
    [InlineData("$Greeting", true)]
    public void Everything_else_is_shown_as_it_stands(string value, bool literal)
    {
        Text.Translate = _ => "?";
        var text = Say(value);
        text.Literal = literal;
        var letters = value.Sum(c => Say(c == ' ' ? "n n" : c.ToString()).Measure(s_endless).X - (c == ' ' ? Say("nn").Measure(s_endless).X : 0));
        Assert.InRange(text.Measure(s_endless).X, letters - value.Length, letters);
    }

    [Theory]
    [InlineData("$1.284M")]
    [InlineData("WAVE <size=40>T</size>o\nJoy")]
    [InlineData("שלום עולם")]
    [InlineData("cafe\u0301")]
    public void It_paints_what_it_measures(string value)
    {
        var text = Say(value);
        var size = text.Measure(s_endless);
        var ink = Ink(Draw(text, size, around: 30));
        Assert.InRange(ink.Left, 29, 34);
        Assert.InRange(ink.Right, 30 + size.X - 4, 31 + size.X);
        Assert.InRange(ink.Top, 29, 30 + (size.Y / 2));
        Assert.InRange(ink.Bottom, 30 + (size.Y / 2), 31 + size.Y);
    }

    /// <summary>Layouts ask for its size in one room after another before it is painted in the last.</summary>
    [Theory]
    [InlineData("one two three four five", 0)]
    [InlineData("one two three four five", 2)]
    [InlineData("mmmmmmmmmmmmmmmm one", 0)]
    [InlineData("one\n\n$232,296,000 two  ", 0)]
    public void What_it_was_asked_before_changes_nothing(string value, int maxLines)
    {
        Text Wrapped(string words)
        {
            var text = Say(words);
            (text.Wrap, text.MaxLines) = (true, maxLines);
            return text;
        }
        var asked = Wrapped("something else");
        foreach (var width in new[] { 300f, 90, 160, 300, 60, 159, 61, 90, 20, 301 })
        {
            var room = new Vector2(width, 200);
            _ = asked.Measure(room);
            asked.Value = value;
            Assert.Equal(Wrapped(value).Measure(room), asked.Measure(room));
            Assert.Equal(Draw(Wrapped(value), room).Bytes, Draw(asked, room).Bytes);
        }
        asked.FontSize = 40;
        Assert.NotEqual(Wrapped(value).Measure(s_endless), asked.Measure(s_endless));
    }

    [Theory]
    [InlineData("Short", false)]
    [InlineData("Rather long for this box", false)]
    [InlineData("So long that even the smallest letters can't bring all of it into this box", false)]
    [InlineData("Several words that find room in some lines", true)]
    [InlineData("So many words that even in the smallest letters and in some lines they can't all find room in so small a box as this one is", true)]
    public void Shrunk_texts_stay_in_their_box(string value, bool wrap)
    {
        var text = Say(value);
        (text.Shrink, text.Wrap) = (9, wrap);
        var ink = Ink(Draw(text, new Vector2(150, 40), around: 200));
        Assert.InRange(ink.Left, 199, 349);
        Assert.InRange(ink.Right, 210, 351);
        Assert.InRange(ink.Top, 199, 239);
        Assert.InRange(ink.Bottom, 205, 241);
    }

    private static Text Say(string value)
    {
        var text = Box("text", null, 0, 0, 100, 100).AddComponent<Text>();
        text.Value = value;
        return text;
    }

    private static SKBitmap Picture(Text text) => Draw(text, new Vector2(100, 50));
}
