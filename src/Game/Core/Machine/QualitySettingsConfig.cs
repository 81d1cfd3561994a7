namespace Quillfen;

public enum DeviceQuality
{
    Low = 0,
    Medium = 1,
    High = 2,
    VeryHigh = 3,
}

/// <summary>What to expect of a device, by its model or by its memory in megabytes.</summary>
public sealed class QualitySettingsConfig
{
    public int AndroidMinSystemMemoryDefault;
    public int AndroidMinVideoMemoryDefault;
    public int AndroidMinSystemMemoryMedium;
    public int AndroidMinVideoMemoryMedium;
    public DeviceQuality AndroidDefault;
    public DeviceQuality IPhonePlayerDefault;
    public Dictionary<string, DeviceQuality> Android = [];
    public Dictionary<string, DeviceQuality> IPhonePlayer = [];
    /// <summary>Models with a notch in the screen.</summary>
    public List<string>? NotchedDevice;
}
