using System.Globalization;

namespace Quillfen;

/// <summary>V saves a picture of the stage, for developers.</summary>
public sealed class ScreenshotMaker : Component
{
    /// <summary>Folder and beginning of the files' names; with <see cref="autogenerateNames"/> off the whole name.</summary>
    public string Path = "";

    /// <summary>How many times larger than the stage.</summary>
    public int Multiplier = 1;
    public bool autogenerateNames = true;

    public void GetScreenshot()
    {
        var file = autogenerateNames ? Path + (Random.Shared.NextSingle() * 100).ToString(CultureInfo.InvariantCulture) + ".png" : Path;
        using var picture = Screenshot.Take(World.Current, (int)World.Current.StageSize.X * Multiplier);
        Screenshot.Save(picture, file);
        Log.Info("Saved " + file);
    }

    protected override void OnStart()
    {
        if (Path == "")
            Path = DataFolder.Root + System.IO.Path.DirectorySeparatorChar;
    }

    protected override void Update()
    {
        if (World.Current.Input.WasPressed(Key.V))
            GetScreenshot();
    }
}
