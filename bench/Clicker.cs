using System.Globalization;
using System.Numerics;
using Bandwagon.Engine;
using Quillfen;
using Steps = System.Collections.Generic.IEnumerator<Bandwagon.Engine.Wait>;

namespace Bandwagon.Bench;

/// <summary>Presses whatever there is in the running program and closes what has opened, ten times a second, as others do in a long evening. Then it rests.</summary>
internal sealed class Clicker : Component
{
    /// <summary>Says for how many seconds it presses.</summary>
    public const string Variable = "BANDWAGON_BENCH_CLICKS";

    /// <summary>Ends the line that it writes after the last press.</summary>
    public const string Mark = "clicked";

    private const float Pause = 0.1f;

    private readonly Random _dice = new(1);

    public static bool IsCalled => Seconds > 0;

    private static double Seconds => double.Parse(Environment.GetEnvironmentVariable(Variable) ?? "0", CultureInfo.InvariantCulture);

    public static void Begin(LogEntry entry)
    {
        if (entry.Message == "Ready to play.")
            MainThread.Post(() => new SceneObject("clicker") { Persists = true }.AddComponent<Clicker>());
    }

    protected override void OnStart() => StartStep(Play());

    private Steps Play()
    {
        for (var end = GameTime.RealNow + Seconds; GameTime.RealNow < end;)
        {
            Press(World.Current.Input);
            yield return Wait.RealSeconds(Pause);
        }
        Console.Error.WriteLine(Mark);
    }

    private void Press(InputSystem input)
    {
        // Where nothing is open, this key would ask whether to quit.
        if (_dice.Next(10) == 0 && DialogManager.instance.HasActiveDialog())
        {
            input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
            input.Post(new InputEvent(InputKind.KeyUp, Key: Key.Escape));
            return;
        }
        var controls = World.Current.FindAll<Selectable>().Where(control => control.IsInteractable).ToArray();
        if (controls.Length == 0)
            return;
        var place = controls[_dice.Next(controls.Length)].Object.StageRect;
        foreach (var kind in new[] { InputKind.PointerMove, InputKind.PointerDown, InputKind.PointerUp })
            input.Post(new InputEvent(kind, new Vector2(place.MidX, place.MidY)));
    }
}
