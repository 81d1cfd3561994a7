using System.Runtime.InteropServices;

namespace Bandwagon.Engine;

/// <summary>What the program no longer needs, but .NET and Linux keep for its next wishes.</summary>
public static partial class FreedMemory
{
    private const int TrimThreshold = -1;
    private const int Kept = 128 << 10;

    /// <summary>Milliseconds after which a finished picture that nobody asked for isn't in view any more.</summary>
    private const int Unused = 5000;

    /// <summary>
    /// Gives it back to the system. That takes longer than a frame may, so it is for moments in which nobody looks closely.
    /// </summary>
    public static void GiveBack()
    {
        LightPicture.Forget(Unused);
        OnePicture.ForgetSpare();
        Desktop.Window?.ForgetUnseen();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Ask(() => Trim(0));
    }

    /// <summary>Linux keeps the more the larger the freed pieces are. Ours are finished pictures, so that soon megabytes would lie idle; this ends that.</summary>
    internal static void Limit() => Ask(() => SetOption(TrimThreshold, Kept));

    private static void Ask(Func<int> call)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = call();
        }
        catch (EntryPointNotFoundException)
        {
            // This system's C library keeps little by itself.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);
}
