using System.Globalization;
using System.Numerics;
using Bandwagon.Engine;

namespace Bandwagon.Drive;

/// <summary>
/// Pointer, wheel and keys, which go the way of real ones. Objects go by their names in the templates or by the words on them: "startButton",
/// "COLLECT", "Footer/Ok" for one somewhere below another, "InvestmentGridItem[3]/buyButton" for the third that can be seen.
/// </summary>
public partial class HeadlessGame
{
    /// <summary>Seconds for which the player waits for something that is just coming, or still covered by what is just going.</summary>
    private const double Patience = 1;

    /// <summary>The object of this name; of several the first that can be seen. Null if there is none.</summary>
    public SceneObject? Find(string name) => FindAll(name).FirstOrDefault();

    /// <summary>All of this name, those that can be seen first.</summary>
    public IEnumerable<SceneObject> FindAll(string name) => FindAll(name, World.Roots);

    /// <summary>The words on an object as the player reads them, or on the first text below it.</summary>
    public string Read(string name) =>
        (Find(name) ?? throw new InvalidOperationException($"There is no {name}.")).GetComponentInChildren<Text>()?.Words ?? "";

    /// <summary>
    /// "" if a tap would reach it now, or what is in the way: it is missing, hidden, covered, scrolled away, outside the window or switched off.
    /// </summary>
    public string WhyNotTap(string name) => WhyNotTap(name, World.Roots, out _);

    /// <summary>Taps the middle of an object.</summary>
    public void Tap(string name) => Tap(Reach(name));

    /// <summary>Taps an object if that is possible now. Looking first and tapping then isn't the same: something may come up between the two.</summary>
    public bool TryTap(string name)
    {
        if (WhyNotTap(name, World.Roots, out var point) != "")
            return false;
        Tap(point);
        return true;
    }

    /// <summary>Presses and releases at a point of the stage, whatever is there. It is never taken for the second half of a double click.</summary>
    public void Tap(Vector2 point)
    {
        while (World.Input.Pointer.IsSpent(point))
            RunFrame();
        PointerDown(point);
        RunFrame();
        PointerUp(point);
        RunFrame();
    }

    public void DoubleTap(string name) => DoubleTap(Reach(name));

    /// <summary>Taps twice, the second time whatever is there by then.</summary>
    public void DoubleTap(Vector2 point, double pause = FrameTime)
    {
        PointerDown(point);
        PointerUp(point);
        Wait(pause);
        PointerDown(point);
        PointerUp(point);
    }

    /// <summary>Keeps a finger on an object for so long.</summary>
    public void Hold(string name, double seconds = 1)
    {
        var point = Reach(name);
        PointerDown(point);
        Wait(seconds);
        PointerUp(point);
    }

    /// <summary>Lets the mouse rest on an object.</summary>
    public void Hover(string name)
    {
        PointerMove(Reach(name));
        RunFrame();
    }

    /// <summary>Moves a finger over most of the stage, or from a given point, and lifts it.</summary>
    public void Swipe(SwipeDirection direction, Vector2? from = null)
    {
        var way = 0.6f * direction switch
        {
            SwipeDirection.Left => new Vector2(-World.StageSize.X, 0),
            SwipeDirection.Right => new Vector2(World.StageSize.X, 0),
            SwipeDirection.Up => new Vector2(0, -World.StageSize.Y),
            SwipeDirection.Down => new Vector2(0, World.StageSize.Y),
            _ => default,
        };
        Drag(from ?? ((World.StageSize - way) / 2), way);
        Wait(0.5);
    }

    /// <summary>Drags whatever lies at a point.</summary>
    public void Drag(Vector2 from, Vector2 way)
    {
        const int Moves = 5;
        PointerDown(from);
        for (var i = 1; i <= Moves; i++)
            PointerMove(from + (way * i / Moves));
        PointerUp(from + way);
    }

    /// <summary>Drags an object by its middle.</summary>
    public void Drag(string name, Vector2 way) => Drag(Reach(name), way);

    /// <summary>Puts a finger down, and leaves it there until it is lifted.</summary>
    public void PointerDown(Vector2 point)
    {
        World.Input.Post(new InputEvent(InputKind.PointerMove, point));
        Post(new InputEvent(InputKind.PointerDown, point));
    }

    /// <summary>Moves the finger that is down, or else the mouse.</summary>
    public void PointerMove(Vector2 point) => Post(new InputEvent(InputKind.PointerMove, point));

    public void PointerUp(Vector2 point) => Post(new InputEvent(InputKind.PointerUp, point));

    /// <summary>Turns the wheel over an object, or over the middle of the stage: down in a list is negative.</summary>
    public void Wheel(float steps, string over = "")
    {
        var point = over == "" ? World.StageSize / 2 : Reach(over);
        Post(new InputEvent(InputKind.Wheel, point, Scroll: new Vector2(0, steps)));
        Wait(0.5);
    }

    /// <summary>Scrolls the lists around an object until it lies in view.</summary>
    public void ScrollTo(string name)
    {
        var found = Find(name) ?? throw new InvalidOperationException($"There is no {name}.");
        for (var o = found.Parent; o is not null; o = o.Parent)
        {
            if (o.GetComponent<ScrollView>() is { } view)
                view.Show(found);
        }
        Wait(0.5);
    }

    /// <summary>Presses a key, or several together: <c>Press(Key.Shift, Key.Tab)</c>.</summary>
    public void Press(params Key[] keys)
    {
        foreach (var key in keys)
            World.Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
        RunFrame();
        foreach (var key in keys.AsEnumerable().Reverse())
            World.Input.Post(new InputEvent(InputKind.KeyUp, Key: key));
        RunFrame();
        RunFrame();
    }

    /// <summary>Writes into the field that is selected.</summary>
    public void Type(string text) => Post(new InputEvent(InputKind.Text, Text: text));

    private static Vector2 Middle(SceneObject o) => new(o.StageRect.MidX, o.StageRect.MidY);

    private static IEnumerable<SceneObject> FindAll(string name, IEnumerable<SceneObject> among)
    {
        var found = among.SelectMany(WithAllBelow);
        foreach (var (i, part) in name.Split('/').Index())
            found = Pick(i == 0 ? found : found.SelectMany(o => o.Children).SelectMany(WithAllBelow).Distinct(), part);
        return found.OrderBy(o => !o.IsActive);
    }

    /// <summary>Those with a name or a word, or the one of a number: "row[2]".</summary>
    private static IEnumerable<SceneObject> Pick(IEnumerable<SceneObject> objects, string name)
    {
        var bracket = name.IndexOf('[');
        if (bracket > 0 && name.EndsWith(']') && int.TryParse(name[(bracket + 1)..^1], CultureInfo.InvariantCulture, out var number))
            return Pick(objects, name[..bracket]).Where(o => o.IsActive).Skip(number - 1).Take(1);
        return objects.Where(o => o.Name == name || (o.GetComponent<Text>() is { } text && text.Words == name));
    }

    private static IEnumerable<SceneObject> WithAllBelow(SceneObject o) => o.Children.SelectMany(WithAllBelow).Prepend(o);

    /// <summary>Waits a moment until a tap can reach it, and gives the point to tap.</summary>
    private Vector2 Reach(string name, IReadOnlyList<SceneObject>? among = null)
    {
        for (var left = Patience; ; left -= FrameTime)
        {
            var trouble = WhyNotTap(name, among ?? World.Roots, out var point);
            if (trouble == "")
                return point;
            if (left <= 0)
                throw new InvalidOperationException(trouble);
            RunFrame();
        }
    }

    private string WhyNotTap(string name, IReadOnlyList<SceneObject> among, out Vector2 point)
    {
        var trouble = $"There is no {name}.";
        point = default;
        foreach (var match in FindAll(name, among).ToArray())
        {
            point = Middle(match);
            trouble = WhyNotTap(match, point);
            if (trouble == "")
                return "";
        }
        return trouble;
    }

    private string WhyNotTap(SceneObject o, Vector2 point)
    {
        if (!o.IsActive)
            return $"{o.Name} is hidden.";
        if (point.X < 0 || point.Y < 0 || point.X >= World.StageSize.X || point.Y >= World.StageSize.Y)
            return $"{o.Name} lies outside the window, at {point.X:0},{point.Y:0}.";
        for (var around = o.Parent; around is not null; around = around.Parent)
        {
            if (around.GetComponent<Clip>() is { IsActive: true } && !around.StageRect.Contains(point.X, point.Y))
                return $"{o.Name} is scrolled out of {around.Name}.";
        }
        PointerMove(point);
        var hit = World.Input.Pointer.Over<Component>();
        if (hit is not null && !o.Holds(hit) && !hit.Holds(o))
            return $"{o.Name} is covered by {hit.Name}.";
        if (hit is null)
            return $"{o.Name} can't be touched there.";
        return o.GetComponentInParent<Selectable>() is { IsInteractable: false } ? $"{o.Name} is switched off." : "";
    }

    private void Post(InputEvent e)
    {
        World.Input.Post(e);
        RunFrame();
    }
}
