namespace Bandwagon.Platform;

/// <summary>Where <see cref="LocalCloud"/> keeps what it knows: texts by name, each of them whole or not there.</summary>
public interface ICloudFiles
{
    /// <summary>What was written last; null if there is nothing.</summary>
    string? Read(string name);

    /// <summary>True when the text is safe.</summary>
    bool Write(string name, string text);

    /// <summary>A file that an operator writes by hand, and the game never; null without one.</summary>
    string? ReadHandwritten(string name);

    /// <summary>Keeps other running games out until it is disposed of.</summary>
    IDisposable Claim();
}
