using Bandwagon.Platform;

namespace Quillfen;

/// <summary>The platform that the game takes itself to run on; it decides which content, screens and services count.</summary>
public static class PlatformUtil
{
    public static bool isEditor => false;
    public static bool isAndroid => PlatformProfile.Current.Name == "Android";
    public static bool isIPhone => PlatformProfile.Current.Name == "IPhonePlayer";
    public static bool isWeb => PlatformProfile.Current.Name == "WebGLPlayer";
}
