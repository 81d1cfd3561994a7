using Bandwagon.Platform;

namespace Quillfen;

/// <summary>The folder of the backend that lives on this computer. Several running games may use it.</summary>
public sealed class CloudFiles(string folder) : ICloudFiles
{
    /// <summary>So many milliseconds another game may take for its question.</summary>
    const int PATIENCE = 5000;

    /// <summary>So many the disk has for a file. After that it is safe from all but a power cut, and the player isn't kept waiting.</summary>
    const int DISK_PATIENCE = 5;

    readonly Dictionary<string, (SafeFile file, DateTime time, string? text)> m_known = [];

    public string? Read(string name)
    {
        var file = Open(name);
        var time = File.GetLastWriteTimeUtc(file.FullPath);
        if (m_known.TryGetValue(name, out var known) && known.time == time)
            return known.text;
        var text = file.ReadText();
        // What is there and can't be seen mustn't be written over.
        if (file.IsUnread)
            throw new IOException(name + " can't be read.");
        Note(name, file, text);
        return text;
    }

    public bool Write(string name, string text)
    {
        var file = Open(name);
        if (!file.Write(System.Text.Encoding.UTF8.GetBytes(text), DISK_PATIENCE))
            return false;
        Note(name, file, text);
        return true;
    }

    public string? ReadHandwritten(string name)
    {
        var path = Path.Combine(folder, name);
        return File.Exists(path) ? File.ReadAllText(path) : null;
    }

    public IDisposable Claim()
    {
        Directory.CreateDirectory(folder);
        for (var start = Environment.TickCount64; ; Thread.Sleep(5))
        {
            try
            {
                return new FileStream(Path.Combine(folder, "busy"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1);
            }
            catch (IOException e) when (HeldFile.IsInUse(e) && Environment.TickCount64 < start + PATIENCE)
            {
                // Another running game has the folder at the moment.
            }
        }
    }

    SafeFile Open(string name) => m_known.TryGetValue(name, out var known)
        ? known.file
        : new SafeFile(Path.Combine(folder, name), data => LocalCloud.IsRecord(name, System.Text.Encoding.UTF8.GetString(data)));

    void Note(string name, SafeFile file, string? text) => m_known[name] = (file, File.GetLastWriteTimeUtc(file.FullPath), text);
}
