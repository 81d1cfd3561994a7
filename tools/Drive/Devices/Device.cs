using System.Diagnostics;
using System.Globalization;
using System.Text.Json;

namespace Bandwagon.Drive;

/// <summary>A device of a <see cref="DeviceStory"/>, as the story sees it. The game on it runs in a <see cref="DeviceProgram"/>.</summary>
public sealed class Device : IDisposable
{
    private readonly Process _program;

    public Device(string name)
    {
        Name = name;
        var host = Environment.ProcessPath!;
        string[] program = Path.GetFileNameWithoutExtension(host) == "dotnet" ? [typeof(Device).Assembly.Location] : [];
        _program = Process.Start(new ProcessStartInfo(host, [.. program, DeviceProgram.Option])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true,
        })!;
    }

    public string Name { get; }

    public bool HasCrashed { get; private set; }

    public bool IsOpen { get; set; }

    public bool IsMinimised { get; set; }

    /// <summary>What was seen there last.</summary>
    public DeviceView View { get; private set; } = null!;

    /// <summary>Who plays here, or did last; "" for a guest.</summary>
    public string Player { get; private set; } = "";

    /// <summary>All who have ever played here.</summary>
    public HashSet<string> Players { get; } = [];

    /// <summary>Begins anew, with nothing on it.</summary>
    /// <param name="now">By the clock of the story.</param>
    /// <param name="folder">Where all devices of the story save.</param>
    /// <param name="road">The way to the backend; "" for the game's own.</param>
    /// <param name="skew">Seconds by which its clock is wrong.</param>
    public void Begin(DateTime now, string folder, string road, int skew)
    {
        IsOpen = IsMinimised = false;
        Player = "";
        Players.Clear();
        Do(now, "begin", Path.Combine(folder, Name), Path.Combine(folder, "shared"), road, skew.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Lets go of all files.</summary>
    public void End()
    {
        IsOpen = false;
        Do(default, "end");
    }

    /// <summary>Lets time pass until then, and does something.</summary>
    public DeviceView Do(DateTime now, string deed, params string[] words)
    {
        string? answer = null;
        if (!HasCrashed)
        {
            _program.StandardInput.WriteLine(string.Join('\t', [now.ToString("O", CultureInfo.InvariantCulture), deed, .. words]));
            answer = _program.StandardOutput.ReadLine();
        }
        HasCrashed = answer is null;
        if (HasCrashed)
            throw new InvalidOperationException($"The program of {Name} has crashed.");
        View = JsonSerializer.Deserialize<DeviceView>(answer!)!;
        if (IsOpen)
            Players.Add(Player = View.Player);
        return View;
    }

    /// <summary>Without anything more to do, the program ends by itself.</summary>
    public void Dispose()
    {
        if (!HasCrashed)
            _program.StandardInput.Dispose();
        _program.WaitForExit();
        _program.Dispose();
    }
}
