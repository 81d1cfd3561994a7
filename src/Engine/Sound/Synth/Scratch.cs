using System.IO.MemoryMappedFiles;

namespace Bandwagon.Engine;

/// <summary>
/// Room for floats that goes back to the system at once. What a piece of music is made of takes more than all the rest of the game, and the collector
/// would keep that room for itself.
/// </summary>
internal sealed unsafe class Scratch : IDisposable
{
    private readonly MemoryMappedFile _memory;
    private readonly MemoryMappedViewAccessor _view;
    private readonly float* _start;
    private readonly int _count;

    /// <summary>All of them are 0.</summary>
    public Scratch(int count)
    {
        _count = count;
        _memory = MemoryMappedFile.CreateNew(null, Math.Max(count, 1) * (long)sizeof(float));
        _view = _memory.CreateViewAccessor();
        byte* start = null;
        _view.SafeMemoryMappedViewHandle.AcquirePointer(ref start);
        _start = (float*)start;
    }

    public Span<float> Floats => new(_start, _count);

    public void Dispose()
    {
        _view.SafeMemoryMappedViewHandle.ReleasePointer();
        _view.Dispose();
        _memory.Dispose();
    }
}
