using System.Runtime.InteropServices;
using System.Text;

namespace Bandwagon.Engine;

/// <summary>
/// A file whose content can't be lost. It is written beside, flushed to the disk and renamed; the last content is kept, and copies about a minute,
/// an hour and a day old. An unreadable file is put aside for a look at it, never overwritten, and the newest good copy takes its place.
/// </summary>
/// <param name="path">Its full path; the copies lie beside it.</param>
/// <param name="isGood">Looks closer at content whose checksum is right; it also decides about files that were written by hand and have none.</param>
public sealed class SafeFile(string path, Func<byte[], bool>? isGood = null)
{
    private const int HeaderLength = 18;

    private static readonly byte[] s_mark = "checksum "u8.ToArray();
    private static readonly TimeSpan[] s_ages = [TimeSpan.Zero, TimeSpan.FromMinutes(1), TimeSpan.FromHours(1), TimeSpan.FromDays(1)];
    private static readonly List<Task> s_busy = [];

    private readonly Lock _disk = new();
    private readonly Lock _queue = new();
    private Task<bool> _writer = Task.FromResult(true);
    private byte[]? _waiting;
    private Action<bool>? _waitingDone;
    private bool _checked;
    private bool _failing;

    /// <summary>Files outlive a power cut, for which each one waits for the disk. What only plays for a moment does without.</summary>
    public static bool OutlivesPowerCut { get; set; } = true;

    public string FullPath { get; } = Path.GetFullPath(path);

    /// <summary>A damaged file was met and put aside.</summary>
    public bool WasDamaged { get; private set; }

    /// <summary>How old the copy is that had to take the newest file's place; null while that file is good.</summary>
    public DateTime? RestoredFrom { get; private set; }

    /// <summary>There is content, but the disk didn't give it out, as when another program holds the file. Nobody should write over what he hasn't seen.</summary>
    public bool IsUnread { get; private set; }

    /// <summary>Waits until the disk has all files that were asked for.</summary>
    public static void FlushAll()
    {
        Task[] busy;
        lock (s_busy)
            busy = [.. s_busy];
        Task.WaitAll(busy);
    }

    /// <summary>The newest good content, or null if there is none.</summary>
    public byte[]? Read()
    {
        Flush();
        lock (_disk)
        {
            try
            {
                var content = FindGood();
                IsUnread = false;
                return content;
            }
            catch (Exception e) when (IsDiskTrouble(e))
            {
                IsUnread = true;
                Log.Error($"{FullPath} can't be read: {e.Message}");
                return null;
            }
        }
    }

    public string? ReadText() => Read() is { } data ? Encoding.UTF8.GetString(data) : null;

    /// <summary>
    /// When it returns true the content is on the disk. False, with a line in the log: the disk is full or refuses, and the last content stands.
    /// </summary>
    /// <param name="data">Must not be changed afterwards.</param>
    /// <param name="patience">
    /// So many milliseconds at most it waits for a slow disk. After that the content outlives the program already, and soon a power cut, too.
    /// </param>
    public bool Write(byte[] data, int patience = Timeout.Infinite)
    {
        Flush();
        lock (_disk)
        {
            if (!Try(() => PutBeside(data)))
                return false;
        }
        var settled = Queue(Settle);
        return !settled.Wait(patience) || settled.Result;
    }

    public bool Write(string text) => Write(Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Writes it on another thread, for the disk may take its time. Of contents that follow each other faster than that, only the last is written.
    /// </summary>
    /// <param name="data">Must not be changed afterwards.</param>
    /// <param name="done">Hears on the main thread whether it, or newer content, is on the disk.</param>
    public void WriteSoon(byte[] data, Action<bool>? done = null)
    {
        lock (_queue)
        {
            var isQueued = _waiting is not null;
            _waiting = data;
            _waitingDone += done;
            if (!isQueued)
                Queue(WriteWaiting);
        }
    }

    /// <summary>Waits until what was asked for is written.</summary>
    public void Flush()
    {
        Task writer;
        lock (_queue)
            writer = _writer;
        writer.Wait();
    }

    /// <summary>A plain sum against accidents, at hand on every machine and ready at once, which the system's cryptography isn't.</summary>
    private static string Checksum(ReadOnlySpan<byte> data)
    {
        var sum = uint.MaxValue;
        var words = MemoryMarshal.Cast<byte, ulong>(data);
        foreach (var word in words)
            sum = BitOperations.Crc32C(sum, word);
        foreach (var last in data[(words.Length * sizeof(ulong))..])
            sum = BitOperations.Crc32C(sum, last);
        return sum.ToString("x8");
    }

    private static bool IsDiskTrouble(Exception e) => e is IOException or UnauthorizedAccessException;

    /// <summary>Does it on another thread, after what was asked for before.</summary>
    private Task<bool> Queue(Func<bool> work)
    {
        Task<bool> task;
        lock (_queue)
            task = _writer = _writer.ContinueWith(_ => work(), TaskScheduler.Default);
        lock (s_busy)
        {
            s_busy.RemoveAll(other => other.IsCompleted);
            s_busy.Add(task);
        }
        return task;
    }

    private bool WriteWaiting()
    {
        byte[] data;
        Action<bool>? done;
        lock (_queue)
            (data, done, _waiting, _waitingDone) = (_waiting!, _waitingDone, null, null);
        bool stored;
        lock (_disk)
            stored = Try(() => PutBeside(data)) && Settle();
        if (done is not null)
            MainThread.Post(() => done(stored));
        return stored;
    }

    /// <summary>From here on it outlives the program: the next start finds it.</summary>
    private void PutBeside(byte[] data)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FullPath)!);
        if (!_checked)
            FindGood();
        using var file = new FileStream(Beside, FileMode.Create, FileAccess.Write, FileShare.None, 1);
        file.Write(s_mark);
        file.Write(Encoding.ASCII.GetBytes(Checksum(data) + "\n"));
        file.Write(data);
    }

    /// <summary>Sees that the disk has what lies beside, and gives it the file's place.</summary>
    private bool Settle()
    {
        lock (_disk)
        {
            return Try(() =>
            {
                if (OutlivesPowerCut)
                {
                    using var file = File.OpenHandle(Beside, FileMode.Open, FileAccess.ReadWrite);
                    RandomAccess.FlushToDisk(file);
                }
                KeepCopies();
                File.Move(Beside, FullPath, overwrite: true);
                if (_failing)
                    Log.Info($"{FullPath} is written again.");
                _failing = false;
            });
        }
    }

    private bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (IsDiskTrouble(e))
        {
            if (!_failing)
                Log.Error($"{FullPath} can't be written, its last content stands: {e.Message}");
            _failing = true;
            DropHalfWritten();
            return false;
        }
    }

    private void DropHalfWritten()
    {
        try
        {
            File.Delete(Beside);
        }
        catch (Exception e) when (IsDiskTrouble(e))
        {
            // It is overwritten by the next attempt.
        }
    }

    private IEnumerable<string> Copies() => Enumerable.Range(0, s_ages.Length + 1).Select(Copy);

    /// <summary>Where new content is written before it takes the file's place.</summary>
    private string Beside => FullPath + ".new";

    private string Copy(int number) => number == 0 ? FullPath : $"{FullPath}.{number}";

    /// <summary>Moves each copy one place back whose successor has grown too old, the oldest first.</summary>
    private void KeepCopies()
    {
        for (var older = s_ages.Length; older > 0; older--)
        {
            var from = Copy(older - 1);
            var to = Copy(older);
            // A clock that was set back must not stop the rotation, so the distance counts.
            if (File.Exists(from) && (!File.Exists(to) || (DateTime.UtcNow - File.GetLastWriteTimeUtc(to)).Duration() >= s_ages[older - 1]))
                File.Move(from, to, overwrite: true);
        }
    }

    private byte[]? FindGood()
    {
        // The program ended before the last rename: what lies beside is complete, and the newest.
        if (File.Exists(Beside) && Load(Beside) is not null)
        {
            if (File.Exists(FullPath) && Load(FullPath) is null)
                PutAside(FullPath);
            KeepCopies();
            File.Move(Beside, FullPath, overwrite: true);
        }
        foreach (var file in Copies())
        {
            if (!File.Exists(file))
                continue;
            if (Load(file) is { } data)
            {
                RestoredFrom = file == FullPath ? null : File.GetLastWriteTimeUtc(file);
                if (file != FullPath)
                    Log.Warning($"{FullPath} is missing or damaged; its copy of {File.GetLastWriteTimeUtc(file):u} is used.");
                _checked = true;
                return data;
            }
            PutAside(file);
        }
        _checked = true;
        return null;
    }

    /// <summary>The content, or null if it is damaged.</summary>
    private byte[]? Load(string file)
    {
        var all = File.ReadAllBytes(file);
        if (all.AsSpan().StartsWith(Encoding.UTF8.Preamble)) // Some editors put it before what they save.
            all = all[Encoding.UTF8.Preamble.Length..];
        if (!all.AsSpan().StartsWith(s_mark))
            return isGood is not null && Passes(all) ? all : null;
        if (all.Length < HeaderLength)
            return null;
        var data = all[HeaderLength..];
        var sum = Encoding.ASCII.GetString(all, s_mark.Length, HeaderLength - s_mark.Length - 1);
        return sum == Checksum(data) && Passes(data) ? data : null;
    }

    private bool Passes(byte[] data)
    {
        try
        {
            return isGood is null || isGood(data);
        }
        catch (Exception e)
        {
            Log.Exception(e, FullPath);
            return false;
        }
    }

    private void PutAside(string file)
    {
        WasDamaged = true;
        var aside = $"{file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        for (var i = 2; File.Exists(aside); i++)
            aside = $"{file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}-{i}";
        File.Move(file, aside);
        Log.Warning($"{file} is damaged. It was put aside as {Path.GetFileName(aside)}.");
    }
}
