namespace Bandwagon.Engine;

/// <summary>
/// Another program may hold a file for a moment: on Windows a virus scanner looks at each new one, and a game that was just closed may still write.
/// </summary>
public static class HeldFile
{
    /// <summary>So many milliseconds others may take.</summary>
    private const int Patience = 1000;

    private const int Pause = 20;

    /// <summary>Until when somebody who begins now waits for others, for <see cref="Try"/>.</summary>
    public static long Deadline => Environment.TickCount64 + Patience;

    /// <summary>Does it as soon as nobody holds the file; at the deadline it throws what the system says.</summary>
    public static void Try(Action step, long deadline)
    {
        while (true)
        {
            try
            {
                step();
                return;
            }
            catch (Exception e) when (IsHeld(e) && Environment.TickCount64 < deadline)
            {
                Thread.Sleep(Pause);
            }
        }
    }

    /// <summary>The system's own number for it: "sharing violation" on Windows, "would block" elsewhere.</summary>
    public static bool IsInUse(Exception e) =>
        e is IOException && (e.HResult & 0xFFFF) == (OperatingSystem.IsWindows() ? 32 : OperatingSystem.IsLinux() ? 11 : 35);

    /// <summary>Windows also calls it "access denied", when another file would take the place of one that somebody looks at.</summary>
    private static bool IsHeld(Exception e) => IsInUse(e) || (OperatingSystem.IsWindows() && e is UnauthorizedAccessException);
}
