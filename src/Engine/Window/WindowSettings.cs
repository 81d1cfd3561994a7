namespace Bandwagon.Engine;

public sealed record WindowSettings
{
    public string Title { get; init; } = "";

    /// <summary>In the system's units; null takes the size of last time. A window of given size isn't remembered.</summary>
    public (int Width, int Height)? Size { get; init; }

    public bool FullScreen { get; init; }

    /// <summary>Closes by itself after so long.</summary>
    public double Seconds { get; init; } = double.PositiveInfinity;

    /// <summary>Saves a picture of the last frame here; "" saves none.</summary>
    public string Shot { get; init; } = "";

    /// <summary>Shows frames a second and use of the processor in the title, and a summary at the end.</summary>
    public bool ShowsSpeed { get; init; }

    /// <summary>Paints the window's icon into a square of this many pixels.</summary>
    public Action<SKCanvas, int>? Icon { get; init; }
}
