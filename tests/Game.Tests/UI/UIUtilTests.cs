/*
 * Checks the helpers for scene objects: notification dots on buttons, walks through the tree,
 * layer masks and colours in hexadecimal. The tests build small trees by hand in a bare World,
 * without starting a game. That world is made before each test and disposed after it.
 */
using Bandwagon.Engine;
using SkiaSharp;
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
        // The dot of the inner button must not count for the outer one, so the search may not
        // simply go through all descendants.
        Assert.False(UIUtil.HasVisibleNotificationDot(button));

        var red = UIUtil.SetNotificationDotVisibility(button, true);
        Assert.Same(red, UIUtil.SetNotificationDotVisibility(button, true));
        var green = UIUtil.SetNotificationDotVisibility(button, true, DotColor.Green)!;
        // Each further dot stands 60 units to the left of the one before.
        Assert.Equal((0, -60), (red!.Position.X, green.Position.X));

        Assert.Null(UIUtil.SetNotificationDotVisibility(button, false));
        // Without a colour the calls mean the first dot. Once that is hidden, the green one moves
        // up from -60 to 0, and the question after it is still answered with no.
        Assert.Equal(0, green.Position.X);
        Assert.False(UIUtil.HasVisibleNotificationDot(button));
    }

    [Fact]
    public void Whoever_goes_through_a_scene_meets_a_child_before_its_own_children_and_never_itself()
    {
        var top = new SceneObject("A");
        var (b, d) = (new SceneObject("B", top), new SceneObject("D", top));
        var c = new SceneObject("C", b);
        string Names(bool recursive)
        {
            var names = "";
            top.IterateChildren(child => names += child.Name, recursive);
            return names;
        }
        // Depth first: C comes straight after its parent B and before D.
        Assert.Equal(("BD", "BCD"), (Names(false), Names(true)));

        var (above, own) = (top.AddComponent<Text>(), c.AddComponent<Text>());
        // The search starts at the parent. C has a Text of its own and still gets the one of A,
        // and A gets none.
        Assert.Same(above, c.GetComponentInAncestors<Text>());
        Assert.Null(top.GetComponentInAncestors<Text>());
        // The result follows the order of the list given, and D, which has no Text, is passed
        // over.
        Assert.Equal([own, above], SceneObjectUtil.GetComponents<Text>([c, d, top]));

        LayerUtil.SetLayer(b, 33, recursive: true);
        Assert.True(LayerUtil.IsInLayerMask(c, LayerUtil.IncludeLayers(4, 1))); // 32 layers, and then from the first on again
        // D kept its layer, as only B and what is below it were changed. A mask of no layers
        // contains not even layer 0.
        Assert.False(LayerUtil.IsInLayerMask(d, LayerUtil.IncludeLayers(4, 1)) || LayerUtil.IsInLayer(0, LayerUtil.IncludeLayers()));
    }

    [Fact]
    public void A_colour_is_six_digits()
    {
        Assert.Equal(new SKColor(255, 236, 84), ColorUtil.HexToColor("FFEC54"));
        // The alpha of 9 is dropped, so the way back from six digits can't restore it.
        Assert.Equal("FFEC54", ColorUtil.ColorToHex(new SKColor(255, 236, 84, 9)));
    }
}
