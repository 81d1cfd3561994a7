using System.Numerics;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class KeyTests : Stage
{
    private readonly List<string> _heard = [];

    [Fact]
    public void A_key_is_pressed_and_released_for_one_frame_each()
    {
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        Frames();
        Assert.Equal((true, true, false), State());
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape)); // The system's own repetition.
        Frames();
        Assert.Equal((false, true, false), State());
        Input.Post(new InputEvent(InputKind.KeyUp, Key: Key.Escape));
        Frames();
        Assert.Equal((false, false, true), State());
        Frames();
        Assert.Equal((false, false, false), State());

        (bool, bool, bool) State() => (Input.WasPressed(Key.Escape), Input.IsDown(Key.Escape), Input.WasReleased(Key.Escape));
    }

    [Fact]
    public void Tab_and_arrows_select_and_enter_presses_only_what_is_marked()
    {
        AddButton("a", null, 100, 100);
        AddButton("off", null, 200, 100).Interactable = false;
        AddButton("b", null, 300, 100);
        AddButton("c", null, 100, 300);
        Tap(350, 120);
        _heard.Clear();
        Press(Key.Enter); // Only shows where the keys act.
        Assert.Empty(_heard);
        Press(Key.Enter);
        Press(Key.Left);
        Press(Key.Space);
        Press(Key.Down);
        Press(Key.Space);
        Press(Key.Tab);
        Press(Key.Enter);
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Shift));
        Press(Key.Tab);
        Press(Key.Enter);
        Assert.Equal(["b", "a", "c", "a", "c"], _heard);
    }

    [Fact]
    public void What_is_typed_goes_into_the_selected_field_and_presses_nothing()
    {
        var field = AddField(100, 300);
        AddButton("a", null, 100, 100);
        Type("lost");
        Tap(120, 320);
        Type("F\tün 👨‍👩‍👧 and much more");
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.F));
        Frames();
        Assert.False(Input.WasPressed(Key.F));
        Press(Key.Space);
        Press(Key.Up);
        Assert.Equal(("Fün 👨‍👩‍👧 and", true), (field.Value, Input.TypesInto == field));
        for (var i = 0; i < 5; i++)
            Press(Key.Backspace);
        Assert.Equal("Fün ", field.Value); // The family went as one.
        Press(Key.Enter);
        Tap(120, 120);
        Type("lost");
        Assert.Equal(["Fün !", "a"], _heard);
        Assert.Equal("Fün ", field.Value);
    }

    [Fact]
    public void Keys_reach_into_lists_but_not_behind_dialogs()
    {
        AddButton("behind", null, 100, 100);
        var view = new SceneObject("dialog").AddComponent<ScrollView>();
        view.Object.AddComponent<Pill>();
        view.Content.Size = new Vector2(0, 3000);
        AddButton("top", view.Content, 100, 100);
        AddButton("bottom", view.Content, 100, 2500);
        Frames();
        Press(Key.Tab);
        Press(Key.Tab);
        Press(Key.Enter);
        Seconds(1);
        Assert.Equal(["bottom"], _heard);
        Assert.InRange(Input.Selected!.StageRect.Bottom, 0, 960);
        Press(Key.Tab);
        Press(Key.Enter);
        Assert.Equal(["bottom", "top"], _heard);

        var alert = new SceneObject("alert").AddComponent<Pill>().Object;
        AddButton("ok", alert, 100, 100);
        Press(Key.Enter); // Shows where the keys act now: no longer on what was selected before.
        Press(Key.Enter);
        Assert.Equal(["bottom", "top", "ok"], _heard);

        alert.Destroy();
        view.Object.Destroy();
        Frames();
        Assert.Null(Input.Selected);
        Press(Key.Enter);
        Press(Key.Enter);
        Assert.Equal("behind", _heard[^1]);
    }

    [Fact]
    public void Tab_goes_from_cell_to_cell_also_deep_in_a_long_list()
    {
        var view = new SceneObject("list").AddComponent<ScrollView>();
        view.Content.FitHeight = true;
        view.Content.AddComponent<Stack>();
        var cells = Enumerable.Range(0, 2000).Select(i => AddButton($"{i}", view.Content, 0, 0).Object).ToArray();
        Frames();
        Input.Selected = cells[1500];
        Press(Key.Tab); // Only shows where the keys act.
        foreach (var next in cells[1501..1530])
        {
            Press(Key.Tab);
            Assert.Same(next, Input.Selected);
        }
        Seconds(1);
        Assert.InRange(cells[1529].StageRect.MidY, 0, 960);
    }

    private Button AddButton(string name, SceneObject? parent, float x, float y)
    {
        var button = Box(name, parent, x, y, 80, 50).AddComponent<Button>();
        button.OnClick.Add(() => _heard.Add(name));
        return button;
    }

    private TextField AddField(float x, float y)
    {
        var box = Box("field", null, x, y, 100, 40);
        new SceneObject("label", box).AddComponent<Text>();
        var field = box.AddComponent<TextField>(made => made.MaxLength = 9);
        field.OnSubmit.Add(() => _heard.Add(field.Value + "!"));
        return field;
    }

    private void Type(string text)
    {
        Input.Post(new InputEvent(InputKind.Text, Text: text));
        Frames();
    }
}
