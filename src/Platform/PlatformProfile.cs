using System.Reflection;
using System.Runtime.InteropServices;

namespace Bandwagon.Platform;

/// <summary>
/// Who the game runs on. Its content is written for phones, so it answers with a phone's identity; what the machine can do is told as it is.
/// </summary>
public sealed class PlatformProfile
{
    public static PlatformProfile Current { get; set; } = new();

    /// <summary>The name that content and settings are keyed by.</summary>
    public string Name { get; init; } = "Android";

    public string BundleIdentifier { get; init; } = "com.bandwagon.game";

    /// <summary>The program's own version, such as "1.0.0".</summary>
    public string BundleVersion { get; init; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "";

    /// <summary>Phones name their model; a desktop tells its processor's kind.</summary>
    public string DeviceModel { get; init; } = $"Desktop {RuntimeInformation.OSArchitecture}";

    public string DeviceType { get; init; } = "Desktop";

    public string OperatingSystem { get; init; } = RuntimeInformation.OSDescription;

    public int SystemMemoryMegabytes { get; init; } = (int)Math.Min(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20, int.MaxValue);

    /// <summary>Graphics on a desktop can use the machine's memory.</summary>
    public int VideoMemoryMegabytes { get => field > 0 ? field : SystemMemoryMegabytes; init; }

    /// <summary>Whether so many bytes are free where the folder lies; true where the system doesn't tell.</summary>
    public static bool HasStorageFor(long bytes, string folder)
    {
        try
        {
            return new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace >= bytes;
        }
        catch (Exception e) when (e is IOException or ArgumentException or UnauthorizedAccessException)
        {
            return true;
        }
    }
}
