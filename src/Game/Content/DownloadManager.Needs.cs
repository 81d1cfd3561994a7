namespace Quillfen;

public sealed partial class DownloadManager
{
    /// <summary>New content waits for the next hard restart.</summary>
    public bool DLCUpdateAvailable() => false;
}
