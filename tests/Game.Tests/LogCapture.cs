using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>What this test's thread writes to the log, as "Kind: message".</summary>
sealed class LogCapture : IDisposable
{
    readonly int thread = Environment.CurrentManagedThreadId;

    public List<string> Lines { get; } = [];

    public LogCapture() => Log.Written += Add;

    public void Dispose() => Log.Written -= Add;

    void Add(LogEntry entry)
    {
        if (Environment.CurrentManagedThreadId == thread)
            Lines.Add($"{entry.Kind}: {entry.Message}");
    }
}
