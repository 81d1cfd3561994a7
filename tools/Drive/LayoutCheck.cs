using Bandwagon.Engine;
using SkiaSharp;
using Regex = System.Text.RegularExpressions.Regex;

namespace Bandwagon.Drive;

/// <summary>Finds texts that can't be read well where they stand, as the stage was last painted.</summary>
public static partial class LayoutCheck
{
    /// <summary>Units by which a text may stand out, or reach into another: a shadow's width.</summary>
    private const float Tolerance = 2;

    /// <summary>Smaller letters are a strain to read.</summary>
    private const float SmallestSize = 9;

    /// <summary>Texts that are cut, wider than their boxes, beyond an edge, half on a button or on other texts, with their places in the tree.</summary>
    public static IEnumerable<string> Misfits(IEnumerable<SceneObject> roots)
    {
        var seen = new List<(Text Text, SKRect Box, Clip? List)>();
        var buttons = roots.SelectMany(root => root.GetComponentsInChildren<Button>()).Where(button => button is { TakesFocus: true, Target.Color.Alpha: > 0 })
            .Select(button => (button.Object, button.Target!.Object.StageRect)).ToArray();
        foreach (var text in roots.SelectMany(root => root.GetComponentsInChildren<Text>()))
        {
            if (string.IsNullOrWhiteSpace(text.Words) || IsFadedOut(text.Object))
                continue;
            var box = text.Object.StageMatrix.MapRect(text.LettersBox);
            var list = text.Object.GetComponentInParent<Clip>();
            // What is scrolled away lies well or badly beside its neighbours all the same, but not on what stands outside of its list.
            if ((list is null && !text.IsSeen) || box.Right < 0 || box.Left > World.Current.StageSize.X)
                continue;
            if (WhatIsWrong(text, box, list) is { } wrong)
                yield return $"{Name(text)} {wrong}";
            foreach (var (button, place) in buttons)
            {
                if (button.GetComponentInParent<Clip>() == list && !button.Holds(text.Object) && !place.Contains(box) && Meet(text, box, button, place))
                    yield return $"{Name(text)} runs into {button.Name}";
            }
            foreach (var other in seen)
            {
                if (other.List == list && Meet(text, box, other.Text.Object, other.Box))
                    yield return $"{Name(text)} lies on {Name(other.Text)}";
            }
            seen.Add((text, box, list));
        }
    }

    /// <summary>What stands in place of a text that no table has.</summary>
    [System.Text.RegularExpressions.GeneratedRegex(@"<\w+>")]
    private static partial Regex MissingWords();

    private static string? WhatIsWrong(Text text, SKRect box, Clip? list)
    {
        if (!text.Literal && MissingWords().IsMatch(text.Words))
            return "lacks its words";
        if (!text.Literal && text.Words.Contains("{{"))
            return "has a gap that nobody filled";
        if (text.IsMaimed)
            return text.Literal ? null : "is cut"; // What other people wrote may be as long as they like.
        if (text.ShownSize < SmallestSize)
            return FormattableString.Invariant($"is only {text.ShownSize} high");
        var letters = text.LettersBox;
        if (letters.Left < -Tolerance || letters.Right > text.Object.Width + Tolerance)
            return $"is {letters.Width:0} wide in a box of {text.Object.Width:0}";
        if (list?.Object.GetComponent<ScrollView>() is { Horizontal: true })
            return null; // It can be scrolled into view.
        var room = list is null ? SKRect.Create(World.Current.StageSize.X, World.Current.StageSize.Y) : list.Object.StageRect;
        return box.Left < room.Left - Tolerance || box.Right > room.Right + Tolerance ? "reaches over the edge" : null;
    }

    /// <summary>The text and what was painted before it share more than an edge, and both can be seen there.</summary>
    private static bool Meet(Text text, SKRect box, SceneObject other, SKRect othersBox)
    {
        var common = SKRect.Intersect(box, othersBox);
        return common.Width > Tolerance && common.Height > Tolerance && !HasGroundOver(text.Object, other, common);
    }

    /// <summary>It stands on a picture of its own that hides what lies there.</summary>
    private static bool HasGroundOver(SceneObject? o, SceneObject other, SKRect place) =>
        o is not null && !o.Holds(other) && ((o.GetComponent<Image>() is not null && o.StageRect.Contains(place)) || HasGroundOver(o.Parent, other, place));

    private static bool IsFadedOut(SceneObject? o) => o is not null && (o.GetComponent<Group>() is { Alpha: < 0.1f } || IsFadedOut(o.Parent));

    private static string Name(Text text) => $"{text.Object.Parent?.Name ?? "-"}/{text.Object.Name} \"{text.Words.ReplaceLineEndings(" ")}\"";
}
