using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Facts of the program and of the device it runs on.</summary>
public static class SystemInfoHelper
{
    static string? m_deviceUniqueIdentifier;

    public static string bundleIdentifier => PlatformBindings.GetBundleIdentifier();
    public static string bundleVersion => PlatformBindings.GetBundleVersion();

    /// <summary>"Android", "IPhonePlayer" ...: content and settings are keyed by it.</summary>
    public static string platform => PlatformProfile.Current.Name;

    /// <summary>"and:" and an id that this device keeps from its first start on.</summary>
    public static string deviceUniqueIdentifier
    {
        get
        {
            if (m_deviceUniqueIdentifier != null)
                return m_deviceUniqueIdentifier;
            var id = LocalStorage.Get("deviceId", "");
            if (id == "")
                LocalStorage.Set("deviceId", id = Guid.NewGuid().ToString());
            return m_deviceUniqueIdentifier = platform[..3].ToLowerInvariant() + ":" + id;
        }
    }

    public static Dictionary<string, string> systemInfo => new()
    {
        ["deviceModel"] = PlatformProfile.Current.DeviceModel,
        ["deviceType"] = PlatformProfile.Current.DeviceType,
        ["operatingSystem"] = PlatformProfile.Current.OperatingSystem,
    };

    public static Dictionary<string, string> versionInfo => new()
    {
        ["bundleVersion"] = bundleVersion,
        ["platform"] = platform,
    };

    /// <summary>Whether the screen has a notch that the game must leave free.</summary>
    public static bool IsNotched() =>
        QualitySettingsHelper.GetQualitySettingsConfig()?.NotchedDevice?.Contains(PlatformProfile.Current.DeviceModel) == true;
}
