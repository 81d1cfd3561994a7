namespace Quillfen;

/// <summary>Tells the player why the game can't start. It needs none of the game's own files, for they may be what is missing.</summary>
public static class FatalScreen
{
    public const string INSTALL_AGAIN = "Please install the game again.";

    public static void Show(string reason, string advice = INSTALL_AGAIN)
    {
        Log.Error("The game can't start: " + reason);
        var screen = new SceneObject("FatalScreen");
        screen.AddComponent<Backdrop>();
        new SceneObject("Reason", screen).Fill(60, 300, 60, 300).AddComponent<Text>(text =>
        {
            text.Value = $"Bandwagon can't start.\n\n{reason}\n\n{advice}";
            text.Style = "light";
            text.FontSize = 18;
            text.Wrap = true;
        });
    }

    sealed class Backdrop : Graphic
    {
        public override void Draw(SKCanvas canvas, Vector2 size) => canvas.DrawColor(new SKColor(0x14, 0x22, 0x4F));
    }
}
