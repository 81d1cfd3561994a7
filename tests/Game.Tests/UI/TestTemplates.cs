using System.Text;
using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>Templates of a test beside the real ones, for as long as it lasts.</summary>
public sealed class TestTemplates : IDisposable
{
    /// <param name="templates">Each as in a file; its first word is its name.</param>
    public TestTemplates(params string[] templates)
    {
        var files = templates.ToDictionary(text => $"templates/{text.Split(' ')[0]}.ui", Encoding.UTF8.GetBytes);
        AssetFiles.Bundles = [AssetBundle.Open(new MemoryStream(AssetBundle.Pack(files)))!];
    }

    public void Dispose() => AssetFiles.Bundles = [];
}
