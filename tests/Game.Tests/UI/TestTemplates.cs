using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>Templates of a test beside the real ones or in their place, for as long as it lasts.</summary>
public sealed class TestTemplates : IDisposable
{
    readonly string[] m_names;

    /// <param name="templates">Each as in a file; its first word is its name.</param>
    public TestTemplates(params string[] templates)
    {
        m_names = [.. templates.Select(text => text.Split(' ')[0])];
        foreach (var (name, text) in m_names.Zip(templates))
            Template.Write(name, text);
    }

    public void Dispose()
    {
        foreach (var name in m_names)
            Template.Write(name, null);
    }
}
