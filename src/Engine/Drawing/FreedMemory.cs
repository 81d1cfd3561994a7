using System.Runtime.InteropServices;

namespace Bandwagon.Engine;

/// <summary>
/// Linux keeps what a program frees for its next wishes, and the more the larger the pieces are. Ours are finished pictures, so that soon megabytes would lie
/// idle. A limit of our own ends that.
/// </summary>
internal static partial class FreedMemory
{
    private const int TrimThreshold = -1;
    private const int Kept = 128 << 10;

    public static void Limit()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(TrimThreshold, Kept);
        }
        catch (EntryPointNotFoundException)
        {
            // This system's C library keeps little by itself.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
