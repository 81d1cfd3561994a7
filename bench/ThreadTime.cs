using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bandwagon.Bench;

/// <summary>Seconds that a thread has worked. Unlike the time that passes they stay the same when the machine has much else to do.</summary>
internal static partial class ThreadTime
{
    private const int ThreadClock = 3;

    /// <summary>Of the thread that asks; where the system doesn't tell it, the time that has passed.</summary>
    public static double Now => OperatingSystem.IsLinux() && ReadClock(ThreadClock, out var time) == 0
        ? time.Seconds + (time.Nanoseconds / 1e9) : Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out Time time);

    private struct Time
    {
        public nint Seconds;
        public nint Nanoseconds;
    }
}
