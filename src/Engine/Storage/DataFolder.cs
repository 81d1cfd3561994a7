namespace Bandwagon.Engine;

/// <summary>Where the program keeps what belongs to the player: one folder a user, in the platform's own place.</summary>
public static class DataFolder
{
    private static FileStream? s_claim;

    /// <summary>The folder. It is made when it is first written to.</summary>
    public static string Root { get; private set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Bandwagon");

    /// <summary>
    /// Where things lie that belong to the computer and not to one folder of saves, such as accounts. It stays the same whatever folder is used;
    /// BANDWAGON_SHARED puts it elsewhere.
    /// </summary>
    public static string Shared { get; private set; } = Environment.GetEnvironmentVariable("BANDWAGON_SHARED") is { Length: > 0 } folder
        ? Path.GetFullPath(folder)
        : Path.Combine(Root, "shared");

    /// <summary>Keeps everything in another folder from now on.</summary>
    public static void Use(string folder)
    {
        Release();
        Root = Path.GetFullPath(folder);
    }

    public static void UseShared(string folder) => Shared = Path.GetFullPath(folder);

    /// <summary>Full path of a file or folder in it: <c>DataFolder.File("saves/user.json")</c>.</summary>
    public static string File(string name) => Path.Combine(Root, name);

    /// <summary>The same in the shared folder.</summary>
    public static string SharedFile(string name)
    {
        try
        {
            MakePrivate(Shared);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{Shared} can't be made: {e.Message}");
        }
        return Path.Combine(Shared, name);
    }

    /// <summary>
    /// Claims the folder for this running program; false while another one has it, for two would overwrite each other's saves.
    /// The system takes the claim back however the program ends. Throws an <see cref="IOException"/> if nothing can be written there.
    /// </summary>
    public static bool Claim()
    {
        if (s_claim is not null)
            return true;
        try
        {
            MakePrivate(Root);
            HeldFile.Try(() => s_claim = new FileStream(File("running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None), HeldFile.Deadline);
            return true;
        }
        catch (IOException e) when (HeldFile.IsInUse(e))
        {
            return false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new IOException($"Nothing can be saved in\n{Root}\n{e.Message}", e);
        }
    }

    public static void Release()
    {
        s_claim?.Dispose();
        s_claim = null;
    }

    /// <summary>A new folder is closed to other users of the computer: what lies there may prove who somebody is.</summary>
    private static void MakePrivate(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }
}
