using System.Runtime.InteropServices;

namespace Bandwagon.Engine;

/// <summary>
/// On Linux Skia opens every font file of the system before its first paint, which takes longer than any other step of the start. Another build of it
/// asks fontconfig, which keeps a list of them. That build comes with the published game, and is used where the machine has fontconfig, as desktops do.
/// </summary>
internal static class SkiaBuild
{
    private const string Quick = "libSkiaSharp.fontconfig.so";

    /// <summary>To be called before anything is drawn. Where the quick one can't be loaded, .NET goes on to look for the usual one.</summary>
    public static void Choose() => NativeLibrary.SetDllImportResolver(
        typeof(SKPaint).Assembly, (_, assembly, paths) => OperatingSystem.IsLinux() && NativeLibrary.TryLoad(Quick, assembly, paths, out var library) ? library : 0);
}
