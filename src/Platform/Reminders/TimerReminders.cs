using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace Bandwagon.Platform;

/// <summary>
/// Reminders on a Linux desktop: each is a timer of the user's own session, which calls the system's notice command. The timers end with the session.
/// </summary>
/// <param name="title">Stands above each text.</param>
/// <param name="icon">Gives the path of a picture beside it.</param>
/// <param name="group">Begins the names of the timers, so that each set of saves has its own.</param>
/// <param name="session">The folder of the user's session (XDG_RUNTIME_DIR).</param>
/// <param name="path">The folders of programs (PATH).</param>
public sealed class TimerReminders(string title, Func<string> icon, string group, string? session, string? path) : IReminders
{
    private readonly string? _schedule = FindProgram("systemd-run", path);
    private readonly string? _control = FindProgram("systemctl", path);
    private readonly string? _notify = FindProgram("notify-send", path);

    public bool AreAllowed => _schedule is not null && _control is not null && _notify is not null && Path.IsPathRooted(session) && Directory.Exists(Timers);

    private string Timers => Path.Combine(session ?? "", "systemd");

    public void Schedule(DateTime time, string text)
    {
        if (!AreAllowed)
            return;
        var utc = time.ToUniversalTime();
        Run(_schedule!, [
            "--user", "--quiet", "--collect", $"--description={title}", string.Create(CultureInfo.InvariantCulture, $"--unit={group}-{utc:yyyyMMddHHmmss}"),
            string.Create(CultureInfo.InvariantCulture, $"--on-calendar={utc:yyyy-MM-dd HH:mm:ss} UTC"),
            // Each argument arrives as it is, but for the dollars, for which the session would look for variables, and for what the notice would read as markup.
            "--", _notify!, $"--app-name={title}", $"--icon={icon()}", "--", title, text.Replace("$", "$$").Replace("&", "&amp;").Replace("<", "&lt;")]);
    }

    public void CancelAll()
    {
        var transient = Path.Combine(Timers, "transient");
        if (!AreAllowed || !Directory.Exists(transient))
            return;
        var timers = Directory.GetFiles(transient, $"{group}-*.timer").Select(file => Path.GetFileName(file)).ToArray();
        if (timers.Length > 0)
            Run(_control!, ["--user", "stop", .. timers]);
    }

    private static string? FindProgram(string name, string? path) => path?.Split(Path.PathSeparator).Where(Path.IsPathRooted)
        .Select(folder => Path.Combine(folder, name)).FirstOrDefault(File.Exists);

    /// <summary>It goes on by itself, also when this program ends.</summary>
    private static void Run(string program, string[] arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true });
        }
        catch (Win32Exception e)
        {
            PlatformLog.Warning($"Reminders need {program}: {e.Message}");
        }
    }
}
