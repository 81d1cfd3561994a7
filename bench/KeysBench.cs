/*
 * Builds one world with a long list of buttons and measures a key press in it; the world is kept
 * between presses, so each starts from the state the last one left.
 */
using System.Numerics;
using Bandwagon.Engine;
using BenchmarkDotNet.Attributes;

namespace Bandwagon.Bench;

/// <summary>Walking with the keys through a list of 2,000 cells. Must be over before the next frame.</summary>
public class KeysBench
{
    private World _world = null!;

    [Params(Key.Tab, Key.Down)]
    public Key Key;

    [GlobalSetup]
    public void Setup()
    {
        _world = new World();
        var list = new SceneObject("list").AddComponent<ScrollView>().Content!;
        list.FitHeight = true;
        list.AddComponent<Stack>();
        for (var i = 0; i < 2000; i++)
        {
            var cell = new SceneObject("cell", list) { Size = new Vector2(500, 60) };
            cell.AddComponent<Button>();
            // Six for each of 2,000 cells makes 12,000 texts.
            for (var text = 0; text < 6; text++)
                new SceneObject("text", cell).AddComponent<Text>();
        }
        _world.Advance(1 / 60.0);
        // The first press is spent here, where it isn't timed.
        Press(Key.Tab);
    }

    [Benchmark]
    public void Press() => Press(Key);

    private void Press(Key key)
    {
        // Down and up are both posted before the one Advance, so a measurement covers a whole
        // press and a single frame.
        _world.Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
        _world.Input.Post(new InputEvent(InputKind.KeyUp, Key: key));
        _world.Advance(1 / 60.0);
    }
}
