/*
 * Runs TemplateCheck.Problems over a small set of assets without faults, and then over the same
 * set with one file added or replaced. The constructor writes the set anew for each case, so the
 * list must hold exactly the one message expected.
 */
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class TemplateCheckTests : IDisposable
{
    private readonly AssetFolder _assets = new();

    public TemplateCheckTests()
    {
        _assets.Write("templates/theme.ui", ".icon Animator animation=good");
        _assets.Write("animations/good.anim", "Idle\n  . scale 0:1");
        _assets.Write("templates/dialogs/Good.ui", "Good .icon\n  row @Row");
        _assets.Write("templates/Row.ui", "Row Text text=Hello");
    }

    public void Dispose() => _assets.Dispose();

    [Fact]
    public void Sound_files_have_no_problems() => Assert.Empty(TemplateCheck.Problems());

    [Theory]
    [InlineData("templates/Bad.ui", "Bad .icon animation=gone", "Bad.ui:1: there is no animation \"gone\"")]
    [InlineData("templates/Bad.ui", "Bad Nonsense", "Bad.ui:1: there is no component class Nonsense")]
    [InlineData("templates/other/Row.ui", "Row", "Several templates have the name Row: templates/Row.ui, templates/other/Row.ui")]
    [InlineData("templates/theme.ui", ".icon Animator animation=good\n.a .a", "theme.ui:2: there is no set .a above this line")]
    [InlineData("animations/bad.anim", "Idle\n  . scale", "bad.anim:2: a track needs keys, as in 0:1")]
    public void Each_fault_is_found(string file, string text, string problem)
    {
        // The case with theme.ui replaces the constructor's theme and therefore repeats its .icon
        // set; without that, Good.ui would refer to a missing set and cause a second problem.
        _assets.Write(file, text);
        Assert.Equal([problem], TemplateCheck.Problems());
    }
}
