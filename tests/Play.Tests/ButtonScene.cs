using System.Numerics;
using Bandwagon.Engine;
using SkiaSharp;

namespace Bandwagon.Drive.Tests;

/// <summary>A scene of a few buttons that note what they hear, each under its name.</summary>
internal static class ButtonScene
{
    public static List<string> Heard { get; } = [];

    public static HeadlessGame Open()
    {
        Heard.Clear();
        return new HeadlessGame(scene: "buttons", addScenes: world => world.AddScene("buttons", Build)).Open();
    }

    private static void Build()
    {
        var root = new SceneObject("Root");
        root.AddComponent<LastWill>();
        var free = AddButton("Free", root, 100);
        new SceneObject("Label", free).AddComponent<Text>(text => text.TakesPointer = false).Value = "<b>Free</b> beer";
        AddButton("Off", root, 200).GetComponent<Button>()!.Interactable = false;
        AddButton("Hidden", root, 300).SetActive(false);
        AddButton("Under", root, 400);
        AddButton("Outside", root, 1160);
        new SceneObject("Cover", root).Place(new Vector2(0.5f, 0), new Vector2(540, 100), new Vector2(0, 350)).AddComponent<Image>();
        AddButton("Ok", new SceneObject("Footer", root), 900);

        var list = new SceneObject("List", root).Place(new Vector2(0.5f, 0), new Vector2(400, 200), new Vector2(0, 500)).AddComponent<ScrollView>();
        list.Content!.Size = new Vector2(0, 1000);
        for (var i = 0; i < 10; i++)
            AddButton("Row", list.Content, 50 + (i * 100)).GetComponent<Button>()!.OnClick.Add(() => Heard.Add("below"));
    }

    private static SceneObject AddButton(string name, SceneObject parent, float y)
    {
        var button = new SceneObject(name, parent).Place(new Vector2(0.5f, 0), new Vector2(200, 60), new Vector2(0, y - 30));
        button.AddComponent<Square>().Color = SKColors.Red;
        button.AddComponent<Button>().OnClick.Add(() => Heard.Add(name));
        button.AddComponent<Feeler>();
        return button;
    }

    private sealed class Square : Graphic
    {
        public override void Draw(SKCanvas canvas, Vector2 size)
        {
            using var paint = new SKPaint { Color = Color };
            canvas.DrawRect(SKRect.Create(size.X, size.Y), paint);
        }
    }

    private sealed class Feeler : Component, IPointerHold
    {
        public void OnHoldBegin(Pointer pointer) => Heard.Add("hold " + Object.Name);

        public void OnHoldEnd(Pointer pointer) => Heard.Add("let go");
    }

    /// <summary>Writes something when it is taken down.</summary>
    private sealed class LastWill : Component
    {
        protected override void OnDestroy()
        {
            Preferences.SetInt("will", 1);
            new SafeFile(DataFolder.File("will")).Write("all to my cat");
        }
    }
}
