namespace Bandwagon.Engine;

/// <summary>What a window shows: a surface that keeps its picture, and a way to bring it to the screen.</summary>
internal interface IScreen : IDisposable
{
    /// <summary>How it draws, for the log.</summary>
    string Name { get; }

    /// <summary>The surface in this size. It is another one, and empty, when the size has changed.</summary>
    SKSurface Open(int width, int height);

    /// <summary>Brings these areas of the surface to the screen.</summary>
    void Show(IReadOnlyList<SKRectI> areas);

    /// <summary>Nothing has moved for a while: gives back what was only needed for that.</summary>
    void Rest();
}
