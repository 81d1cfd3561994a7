using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Bandwagon.Engine;

/// <summary>
/// A file whose content can't be lost. It is written beside, flushed to the disk and renamed; the last content is kept, and copies about a minute,
/// an hour and a day old. An unreadable file is put aside for a look at it, never overwritten, and the newest good copy takes its place. So it does where
/// somebody, such as a backup, has put an older file.
/// </summary>
/// <param name="path">Its full path; the copies lie beside it.</param>
/// <param name="isGood">Looks closer at content whose checksum is right; it also decides about files that were written by hand and have none.</param>
public sealed class SafeFile(string path, Func<byte[], bool>? isGood = null)
{
    private const int LongestHeader = 64;

    /// <summary>The first line of a file: "checksum 0a1b2c3d 1798761600000". The number grows with each writing; files from before it have none.</summary>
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

    /// <summary>Until when the step that is being taken waits for others who hold a file.</summary>
    private long _deadline;

    /// <summary>The number of the newest content: when it was written, in milliseconds. A clock that was set back doesn't make it smaller.</summary>
    private long _number;

    /// <summary>Files outlive a power cut, for which each one waits for the disk. What only plays for a moment does without.</summary>
    public static bool OutlivesPowerCut { get; set; } = true;

    /// <summary>Takes each step that changes the disk. Who tries out what a sudden end leaves behind takes none from some moment on.</summary>
    public static Action<Action> TakeStep { get; set; } = step => step();

    public string FullPath { get; } = Path.GetFullPath(path);

    /// <summary>A damaged file was met and put aside.</summary>
    public bool WasDamaged { get; private set; }

    /// <summary>An older file stood in the place of the newest, and was put aside.</summary>
    public bool WasOutdated { get; private set; }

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
    public byte[]? Read() => Read(isGood);

    /// <summary>What is made of the newest content of which it can be made; null if there is none. So it needn't be read twice.</summary>
    public T? Read<T>(Func<byte[], T?> make) where T : class
    {
        T? made = null;
        return Read(data => (made = make(data)) is not null) is null ? null : made;
    }

    private byte[]? Read(Func<byte[], bool>? passes)
    {
        Flush();
        lock (_disk)
        {
            try
            {
                SetDeadline(IsUnread);
                byte[]? content = null;
                HeldFile.Try(() => content = FindGood(passes), _deadline);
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
    private static string Checksum(long number, ReadOnlySpan<byte> data)
    {
        var sum = number == 0 ? uint.MaxValue : BitOperations.Crc32C(uint.MaxValue, (ulong)number);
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
            FindGood(isGood);
        _number = Math.Max(_number + 1, DateTimeOffset.UtcNow.ToUnixTimeMilliseconds());
        byte[] header = [.. s_mark, .. Encoding.ASCII.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{Checksum(_number, data)} {_number}\n"))];
        SafeFileHandle? file = null;
        try
        {
            // It stays open between the steps, so nobody else can take hold of its first half.
            TakeStep(() =>
            {
                HeldFile.Try(() => file = File.OpenHandle(Beside, FileMode.Create, FileAccess.Write), _deadline);
                RandomAccess.Write(file!, header, 0);
            });
            TakeStep(() => RandomAccess.Write(file!, data, header.Length));
        }
        finally
        {
            file?.Dispose();
        }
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
                    HeldFile.Try(() =>
                    {
                        using var file = File.OpenHandle(Beside, FileMode.Open, FileAccess.ReadWrite);
                        RandomAccess.FlushToDisk(file);
                    }, _deadline);
                }
                KeepCopies();
                Move(Beside, FullPath);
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
            SetDeadline(_failing);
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

    /// <summary>Who has let this file wait in vain isn't waited for again: meanwhile a frame may wait for it.</summary>
    private void SetDeadline(bool isHopeless) => _deadline = isHopeless ? 0 : HeldFile.Deadline;

    private void Move(string from, string to) => TakeStep(() => HeldFile.Try(() => File.Move(from, to, overwrite: true), _deadline));

    private void DropHalfWritten()
    {
        try
        {
            // What is complete and only couldn't take its place is found there by the next start.
            if (File.Exists(Beside) && (Number(Beside) == 0 || Split(File.ReadAllBytes(Beside)) is null))
                TakeStep(() => File.Delete(Beside));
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
            if (!File.Exists(from) || (File.Exists(to) && (DateTime.UtcNow - File.GetLastWriteTimeUtc(to)).Duration() < s_ages[older - 1]))
                continue;
            try
            {
                TakeStep(() => File.Move(from, to, overwrite: true));
            }
            catch (Exception e) when (IsDiskTrouble(e))
            {
                return; // Somebody looks at an old copy. New content doesn't wait for that.
            }
        }
    }

    private byte[]? FindGood(Func<byte[], bool>? passes)
    {
        // What lies beside is the newest if the program ended before the last rename.
        var (newest, content) = ("", (byte[]?)null);
        foreach (var file in Copies().Prepend(Beside).Where(File.Exists).OrderByDescending(Number).ToArray())
        {
            content = Load(file, passes);
            if (content is not null)
            {
                newest = file;
                break;
            }
            if (file != Beside) // It is only half written, and the next writing takes its place.
                PutAside(file, "damaged");
        }
        _checked = true;
        if (content is null)
            return null;
        _number = Math.Max(_number, Number(newest) is var number && number < long.MaxValue ? number : 0);
        if (newest == Beside)
        {
            if (File.Exists(FullPath) && Split(File.ReadAllBytes(FullPath)) is null)
                PutAside(FullPath, "damaged");
            KeepCopies();
            Move(Beside, FullPath);
            newest = FullPath;
        }
        // What lies beside without a number was only just begun.
        foreach (var other in new[] { Beside, FullPath }.Where(file => file != newest && File.Exists(file) && (file == FullPath || Number(file) > 0)))
        {
            if (Split(File.ReadAllBytes(other)) is not null)
                PutAside(other, "older");
            else if (other == FullPath)
                PutAside(other, "damaged");
        }
        RestoredFrom = newest == FullPath ? null : File.GetLastWriteTimeUtc(newest);
        if (newest != FullPath)
            Log.Warning($"{FullPath} is missing, damaged or old; its copy of {File.GetLastWriteTimeUtc(newest):u} is used.");
        return content;
    }

    /// <summary>The content, or null if it is damaged.</summary>
    private byte[]? Load(string file, Func<byte[], bool>? passes) => Split(File.ReadAllBytes(file)) is { } content && Passes(content, passes) ? content : null;

    /// <summary>The higher, the newer. Who has written the file by hand wants it to count.</summary>
    private long Number(string file)
    {
        var start = new byte[LongestHeader];
        using (var stream = File.OpenRead(file))
            start = start[..stream.ReadAtLeast(start, start.Length, throwOnEndOfStream: false)];
        return ReadHeader(start) is { } header ? header.Number : file == FullPath ? long.MaxValue : 0;
    }

    /// <summary>What stands after the header; null if that doesn't fit it.</summary>
    private byte[]? Split(byte[] all)
    {
        if (all.AsSpan().StartsWith(Encoding.UTF8.Preamble)) // Some editors put it before what they save.
            all = all[Encoding.UTF8.Preamble.Length..];
        if (!all.AsSpan().StartsWith(s_mark))
            return isGood is not null ? all : null;
        if (ReadHeader(all) is not { } header)
            return null;
        var content = all[header.Length..];
        return header.Sum == Checksum(header.Number, content) ? content : null;
    }

    private static (string Sum, long Number, int Length)? ReadHeader(ReadOnlySpan<byte> all)
    {
        var length = all[..Math.Min(all.Length, LongestHeader)].IndexOf((byte)'\n') + 1;
        if (length == 0 || !all.StartsWith(s_mark))
            return null;
        var words = Encoding.ASCII.GetString(all[..(length - 1)]).Split(' ');
        return (words[1], words.Length > 2 && long.TryParse(words[2], CultureInfo.InvariantCulture, out var number) ? number : 0, length);
    }

    private bool Passes(byte[] data, Func<byte[], bool>? passes)
    {
        try
        {
            return passes is null || passes(data);
        }
        catch (Exception e)
        {
            Log.Exception(e, FullPath);
            return false;
        }
    }

    /// <param name="what">"damaged" or "older".</param>
    private void PutAside(string file, string what)
    {
        if (what == "damaged")
            WasDamaged = true;
        else
            WasOutdated = true;
        var aside = $"{file}.{what}-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        var free = aside;
        for (var i = 2; File.Exists(free); i++)
            free = $"{aside}-{i}";
        Move(file, free);
        Log.Warning($"{file} is {what}. It was put aside as {Path.GetFileName(free)}.");
    }
}
