using Xunit;

namespace Bandwagon.Platform.Tests;

public class PlatformProfileTests
{
    [Fact]
    public void Tells_whether_a_download_fits_on_the_disk()
    {
        var folder = Path.GetTempPath();
        Assert.True(PlatformProfile.HasStorageFor(1, folder));
        Assert.False(PlatformProfile.HasStorageFor(long.MaxValue, folder));
        Assert.True(PlatformProfile.HasStorageFor(long.MaxValue, ""), "an unknown disk must not stop a download");
    }

    [Fact]
    public void Content_sees_a_phone_and_the_machine_is_told_as_it_is()
    {
        var profile = new PlatformProfile();
        Assert.Equal(("Android", "Desktop"), (profile.Name, profile.DeviceType));
        Assert.InRange(profile.SystemMemoryMegabytes, 256, int.MaxValue);
    }
}
