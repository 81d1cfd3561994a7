using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class UIUtilTests : IDisposable
{
    readonly World m_world = new();

    public void Dispose() => m_world.Dispose();

    [Fact]
    public void Dots_stand_in_a_row_without_gaps_and_belong_to_their_own_button()
    {
        var button = new SceneObject("button");
        UIUtil.SetNotificationDotVisibility(new SceneObject("inner button", button), true);
        Assert.False(UIUtil.HasVisibleNotificationDot(button));

        var red = UIUtil.SetNotificationDotVisibility(button, true);
        Assert.Same(red, UIUtil.SetNotificationDotVisibility(button, true));
        var green = UIUtil.SetNotificationDotVisibility(button, true, DotColor.Green)!;
        Assert.Equal((0, -20), (red!.Position.X, green.Position.X));

        Assert.Null(UIUtil.SetNotificationDotVisibility(button, false));
        Assert.Equal(0, green.Position.X);
        Assert.False(UIUtil.HasVisibleNotificationDot(button));
    }
}
