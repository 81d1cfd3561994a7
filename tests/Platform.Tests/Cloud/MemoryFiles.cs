namespace Bandwagon.Platform.Tests;

/// <summary>The folder of a backend that a test can look into.</summary>
public sealed class MemoryFiles : ICloudFiles
{
    public Dictionary<string, string> Texts { get; } = [];

    /// <summary>What an operator has written.</summary>
    public Dictionary<string, string> Handwritten { get; } = [];

    public bool IsDiskFull { get; set; }

    public string? Read(string name) => Texts.GetValueOrDefault(name);

    public bool Write(string name, string text)
    {
        if (!IsDiskFull)
            Texts[name] = text;
        return !IsDiskFull;
    }

    public string? ReadHandwritten(string name) => Handwritten.GetValueOrDefault(name);

    public IDisposable Claim() => new MemoryStream();
}
