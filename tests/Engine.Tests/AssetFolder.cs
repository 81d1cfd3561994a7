namespace Bandwagon.Engine.Tests;

/// <summary>Assets written by a test, in the place of the real ones.</summary>
public sealed class AssetFolder : IDisposable
{
    private readonly string _before = AssetFiles.Folder;

    public AssetFolder() => AssetFiles.Folder = Directory.CreateTempSubdirectory("assets").FullName;

    public void Write(string path, string text)
    {
        var file = Path.Combine(AssetFiles.Folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        AssetFiles.Bundles = [];
    }

    public void Dispose()
    {
        Directory.Delete(AssetFiles.Folder, true);
        AssetFiles.Folder = _before;
        AssetFiles.Bundles = [];
    }
}
