namespace Bandwagon.Engine;

public enum LogKind
{
    Info,
    Warning,
    Error,
    Exception,
}

public readonly record struct LogEntry(LogKind Kind, string Message, string Stack, double Time);

/// <summary>
/// The log of program and engine. Listeners hear every entry on the thread that wrote it. Logging never throws: a listener that fails is logged itself, and
/// the others still hear of the entry.
/// </summary>
public static class Log
{
    private const int Kept = 1000;

    /// <summary>Their names, each as wide as the widest. The first line of the log shouldn't wait for .NET to find them.</summary>
    private static readonly string[] s_kinds = ["Info     ", "Warning  ", "Error    ", "Exception"];
    private static readonly Lock s_gate = new();
    private static readonly Queue<LogEntry> s_entries = new();
    private static readonly System.Diagnostics.Stopwatch s_clock = System.Diagnostics.Stopwatch.StartNew();

    /// <summary>Where entries are written as lines; null keeps them off the console.</summary>
    public static TextWriter? Output { get; set; }

    public static event Action<LogEntry>? Written;

    /// <summary>The last thousand entries, oldest first.</summary>
    public static LogEntry[] Entries
    {
        get
        {
            lock (s_gate)
                return [.. s_entries];
        }
    }

    public static void Info(string message) => Write(LogKind.Info, message, "");

    public static void Warning(string message) => Write(LogKind.Warning, message, "");

    public static void Error(string message) => Write(LogKind.Error, message, Environment.StackTrace);

    public static void Exception(Exception e, string where = "") =>
        Write(LogKind.Exception, (where == "" ? "" : where + ": ") + e.GetType().Name + ": " + e.Message, e.StackTrace ?? "");

    public static void Clear()
    {
        lock (s_gate)
            s_entries.Clear();
    }

    private static void Write(LogKind kind, string message, string stack)
    {
        var entry = Keep(kind, message, stack);
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
        {
            try
            {
                listener(entry);
            }
            catch (Exception e)
            {
                Keep(LogKind.Exception, $"A listener of the log: {e.GetType().Name}: {e.Message}", e.StackTrace ?? "");
            }
        }
    }

    private static LogEntry Keep(LogKind kind, string message, string stack)
    {
        var entry = new LogEntry(kind, message, stack, s_clock.Elapsed.TotalSeconds);
        lock (s_gate)
        {
            s_entries.Enqueue(entry);
            if (s_entries.Count > Kept)
                s_entries.Dequeue();
            Print($"{entry.Time,8:0.000} {s_kinds[(int)kind]} {message}{(kind == LogKind.Exception ? "\n" + stack : "")}");
        }
        return entry;
    }

    /// <summary>The terminal may have been closed, and the game goes on without it.</summary>
    private static void Print(string line)
    {
        try
        {
            Output?.WriteLine(line);
        }
        catch (IOException)
        {
            Output = null;
        }
    }
}
