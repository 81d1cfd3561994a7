/*
 * Works out a quality level from platform, device and config, and turns it into a target frame
 * rate. DetectQualitySettings asks GetCurrentDeviceQuality, which applies the Android or iPhone
 * rule to the current profile and answers VeryHigh elsewhere. The level is kept in a static field
 * after the first question, so on a phone the config has to be available by then.
 */
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Decides once how much the game may ask of this device. On a weak one it does without decoration.</summary>
public static class QualitySettingsHelper
{
    public const int TARGET_FPS_LOW = 15;
    public const int TARGET_FPS_MED = 30;

    /// <summary>What desktop screens show.</summary>
    public const int TARGET_FPS_HIGH = 60;

    /// <summary>
    /// A null config is not kept, so the next call asks ConfigManager again; a level, once found,
    /// is not worked out again.
    /// </summary>
    static QualitySettingsConfig? m_config;
    static DeviceQuality? m_currentDeviceQuality;

    /// <summary>Finds the level and sets the frame rate that goes with it.</summary>
    public static DeviceQuality DetectQualitySettings()
    {
        var quality = GetCurrentDeviceQuality();
        // High and VeryHigh share the last case and its 60 frames.
        World.Current.TargetFrameRate = quality switch
        {
            DeviceQuality.Low => TARGET_FPS_LOW,
            DeviceQuality.Medium => TARGET_FPS_MED,
            _ => TARGET_FPS_HIGH,
        };
        return quality;
    }

    public static DeviceQuality GetCurrentDeviceQuality() => m_currentDeviceQuality ??=
        PlatformUtil.isAndroid ? GetDeviceQualityForAndroid()
        : PlatformUtil.isIPhone ? GetDeviceQualityForIOS()
        : DeviceQuality.VeryHigh;

    public static bool IsLowEndDevice() => GetCurrentDeviceQuality() == DeviceQuality.Low;

    public static DeviceQuality GetDeviceQualityForAndroid() => GetDeviceQualityForAndroid(PlatformProfile.Current, GetQualitySettingsConfig());

    public static DeviceQuality GetDeviceQualityForIOS() => GetDeviceQualityForIOS(PlatformProfile.Current, GetQualitySettingsConfig());

    /// <summary>
    /// A listed model wins over any memory figure. Otherwise both minimums of a step must be met:
    /// with default minimums of 1000 video and 4000 system, and medium ones of 500 and 2000, a
    /// device with 1200 and 3000 misses the default on system memory and gets Medium.
    /// </summary>
    public static DeviceQuality GetDeviceQualityForAndroid(PlatformProfile device, QualitySettingsConfig? config)
    {
        if (config == null)
            return DeviceQuality.Low;
        if (config.Android.TryGetValue(device.DeviceModel, out var listed))
            return listed;
        if (device.VideoMemoryMegabytes >= config.AndroidMinVideoMemoryDefault && device.SystemMemoryMegabytes >= config.AndroidMinSystemMemoryDefault)
            return config.AndroidDefault;
        return device.VideoMemoryMegabytes >= config.AndroidMinVideoMemoryMedium && device.SystemMemoryMegabytes >= config.AndroidMinSystemMemoryMedium
            ? DeviceQuality.Medium
            : DeviceQuality.Low;
    }

    public static DeviceQuality GetDeviceQualityForIOS(PlatformProfile device, QualitySettingsConfig? config) =>
        config == null ? DeviceQuality.Low : config.IPhonePlayer.GetValueOrDefault(device.DeviceModel, config.IPhonePlayerDefault);

    public static QualitySettingsConfig? GetQualitySettingsConfig() =>
        m_config ??= ConfigManager.instance.GetConfig<QualitySettingsConfig>("quality", "quality_settings");
}
