using System.Reflection;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class TemplateFilesTests
{
    /// <summary>Every screen under assets/templates names only classes, members, methods, styles and sprites that exist.</summary>
    [Fact]
    public void All_templates_and_animations_are_sound()
    {
        Assembly.Load("Bandwagon");
        Assert.True(AssetFiles.Exists("templates/theme.ui"));
        Assert.Empty(TemplateCheck.Problems());
    }
}
