using Xunit;

namespace Bandwagon.Platform.Tests;

public sealed class TimerRemindersTests : IDisposable
{
    /// <summary>Writes down what it is told, one argument a line.</summary>
    private const string Program = """
        #!/bin/sh
        printf '%s\n' "$@" > "$0.new"
        mv "$0.new" "$0.told"
        """;

    private static readonly string[] s_programs = ["systemd-run", "systemctl", "notify-send"];

    private readonly string _folder = Directory.CreateTempSubdirectory("reminders").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void The_session_gets_each_word_as_it_is()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var reminders = Install();
        reminders.Schedule(new DateTime(2027, 3, 2, 10, 30, 0, DateTimeKind.Utc), """--help "$(touch it)"; $HOME & <b>it's""");
        Assert.Equal(
        [
            "--user", "--quiet", "--collect", "--description=The Game", "--unit=game-1-20270302103000", "--on-calendar=2027-03-02 10:30:00 UTC", "--",
            Path.Combine(_folder, "notify-send"), "--app-name=The Game", "--icon=a picture.png", "--", "The Game", """--help "$$(touch it)"; $$HOME &amp; &lt;b>it's""",
        ], Told("systemd-run"));
    }

    [Fact]
    public void Only_its_own_timers_are_taken_back()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var reminders = Install();
        foreach (var name in new[] { "game-1-20270302103000.timer", "game-1-20270302103000.service", "game-2-20270302103000.timer", "backup.timer" })
            File.WriteAllText(Path.Combine(_folder, "systemd/transient", name), "");
        reminders.CancelAll();
        Assert.Equal(["--user", "stop", "game-1-20270302103000.timer"], Told("systemctl"));
    }

    [Theory]
    [InlineData("systemd-run")]
    [InlineData("systemctl")]
    [InlineData("notify-send")]
    [InlineData("systemd")]
    public void A_system_that_lacks_anything_shows_none(string missing)
    {
        var reminders = Install(missing);
        Assert.False(reminders.AreAllowed);
        reminders.Schedule(DateTime.UtcNow, "Hello");
        reminders.CancelAll();
    }

    private TimerReminders Install(string missing = "")
    {
        if (missing != "systemd")
            Directory.CreateDirectory(Path.Combine(_folder, "systemd/transient"));
        foreach (var name in s_programs.Where(name => name != missing))
        {
            File.WriteAllText(Path.Combine(_folder, name), Program);
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(Path.Combine(_folder, name), UnixFileMode.UserRead | UnixFileMode.UserExecute);
        }
        return new("The Game", () => "a picture.png", "game-1", _folder, $"somewhere{Path.PathSeparator}{_folder}");
    }

    private string[] Told(string program)
    {
        var file = Path.Combine(_folder, program + ".told");
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file), TimeSpan.FromSeconds(60)));
        return File.ReadAllLines(file);
    }
}
