namespace Bandwagon.Platform;

/// <summary>
/// A file that grows by a line an event, for somebody to read or to count. Once it is full it becomes the older one of two, so it never takes more than
/// twice its size. Lines are written on another thread; those of a full disk are lost, for nobody would stop a game over them.
/// </summary>
/// <param name="path">The file; the older one has ".old" before its ending.</param>
/// <param name="fullSize">In bytes.</param>
public sealed class EventLog(string path, long fullSize)
{
    private readonly Lock _gate = new();
    private List<string> _waiting = [];
    private Task _writer = Task.CompletedTask;
    private bool _isFailing;

    public void Add(string line)
    {
        lock (_gate)
        {
            _waiting.Add(line);
            if (_waiting.Count == 1)
                _writer = _writer.ContinueWith(_ => Write(), TaskScheduler.Default);
        }
    }

    /// <summary>Waits until all lines are written.</summary>
    public void Flush()
    {
        Task writer;
        lock (_gate)
            writer = _writer;
        writer.Wait();
    }

    private void Write()
    {
        List<string> lines;
        lock (_gate)
            (lines, _waiting) = (_waiting, []);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (new FileInfo(path) is { Exists: true } file && file.Length >= fullSize)
                File.Move(path, Path.ChangeExtension(path, ".old" + Path.GetExtension(path)), overwrite: true);
            File.AppendAllLines(path, lines);
            _isFailing = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (!_isFailing)
                PlatformLog.Warning("Events can't be written: " + e.Message);
            _isFailing = true;
        }
    }
}
