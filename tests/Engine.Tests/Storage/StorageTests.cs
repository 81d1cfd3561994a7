/*
 * Tests that SafeFile gives back the newest intact content after damage, broken-off writes and
 * foreign copies, and that Preferences and DataFolder keep to the folder in use. A typical test
 * writes, changes the files behind the class's back and reads through a new SafeFile, which stands
 * for the next start of the program. Beside the file lie .new for content on its way in, .1 for
 * the previous copy, and .damaged-* and .older-* for what was put aside. The switch for power cuts
 * and the folder in use are static, so Dispose has to put them back.
 */
using System.Text;
using Xunit;

namespace Bandwagon.Engine.Tests;

[Collection("World")]
public sealed class StorageTests : IDisposable
{
    /// <summary>
    /// xUnit makes an instance for each test case, so each case starts with an empty folder.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("bandwagon-storage-").FullName;

    /// <summary>Thousands of files are written here, and no test cuts the power.</summary>
    public StorageTests() => SafeFile.OutlivesPowerCut = false;

    private string FilePath => Path.Combine(_folder, "user");

    public void Dispose()
    {
        // Queued writes are finished and the data folder released before the deletion, because a
        // write that came later would find its folder gone and an open file can stop the deletion.
        SafeFile.OutlivesPowerCut = true;
        SafeFile.FlushAll();
        DataFolder.Release();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Each entry has a label, shown when the check fails, and the damage itself. The last two
    /// leave the length as it was, so only a look at the content can reveal them; "new content",
    /// for one, becomes "now content".
    /// </summary>
    public static TheoryData<string, Action<string>> Damages => new()
    {
        { "cut off", path => File.WriteAllBytes(path, File.ReadAllBytes(path)[..^3]) },
        { "cut off in its first line", path => File.WriteAllBytes(path, File.ReadAllBytes(path)[..20]) },
        { "empty", path => File.WriteAllBytes(path, []) },
        { "zeros, as after a power cut", path => File.WriteAllBytes(path, new byte[File.ReadAllBytes(path).Length]) },
        { "one letter changed", path => File.WriteAllText(path, File.ReadAllText(path).Replace("new", "now")) },
    };

    [Theory]
    [MemberData(nameof(Damages))]
    public void A_damaged_file_is_put_aside_and_the_last_good_copy_used(string what, Action<string> damage)
    {
        // The second write turns the first content into the previous copy, which is what the
        // reader has to fall back on.
        new SafeFile(FilePath).Write("old content");
        new SafeFile(FilePath).Write("new content");
        damage(FilePath);
        var damaged = File.ReadAllBytes(FilePath);

        var file = new SafeFile(FilePath);
        Assert.True(file.ReadText() == "old content", what);
        file.Write("newest content");

        Assert.Equal("newest content", new SafeFile(FilePath).ReadText());
        // The damaged bytes must survive unchanged in exactly one file, even after a further
        // write.
        Assert.Equal(damaged, File.ReadAllBytes(Assert.Single(Directory.GetFiles(_folder, "*.damaged-*"))));
    }

    /// <summary>Whoever saves every five minutes for three days can go back by a minute, an hour or a day, or nearly so.</summary>
    [Fact]
    public void Copies_grow_a_minute_an_hour_and_a_day_old()
    {
        var file = new SafeFile(FilePath);
        var oldest = new int[5];
        // 4320 minutes are three days, in steps of five.
        for (var minute = 0; minute <= 4320; minute += 5)
        {
            file.Write($"minute {minute}");
            // Each file tells when it was written by the number after "minute ", whatever header
            // stands before it. Sorted, the ages run from the current file to the oldest copy.
            var ages = Directory.GetFiles(_folder).Select(f => minute - int.Parse(File.ReadAllText(f).Split("minute ")[1])).Order().ToArray();
            // The count grows by one with each write up to five: the file itself and four copies.
            Assert.Equal(Math.Min(minute / 5 + 1, 5), ages.Distinct().Count());
            // The greatest ages are gathered only after 25 hours, since before that no copy can be
            // a day old.
            for (var copy = 0; minute > 1500 && copy < 5; copy++)
                oldest[copy] = Math.Max(oldest[copy], ages[copy]);
            // Instead of waiting, the write times are moved back, by a second more than the five
            // minutes each round stands for.
            foreach (var copy in Directory.GetFiles(_folder))
                Age(copy, TimeSpan.FromSeconds(301));
        }
        Assert.Equal([0, 5, 10], oldest[..3]);
        Assert.InRange(oldest[3], 55, 75);
        // A day has 1440 minutes, so the oldest copy may be at most 75 minutes over.
        Assert.InRange(oldest[4], 1435, 1515);
    }

    /// <summary>It ends before the last rename, or already before the one that makes a copy of the old content.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_program_that_ends_before_new_content_has_its_place_loses_nothing(bool oldContentStands)
    {
        new SafeFile(FilePath).Write("old content");
        new SafeFile(FilePath).Write("new content");
        // Recreates the moment at which the new content is complete under .new but not yet
        // renamed. Moving .1 back as well goes one rename further into the past.
        File.Move(FilePath, FilePath + ".new");
        if (oldContentStands)
            File.Move(FilePath + ".1", FilePath);

        var file = new SafeFile(FilePath);
        Assert.Equal("new content", file.ReadText());
        // Finishing a broken-off write does not count as a restoration from a copy.
        Assert.Null(file.RestoredFrom);
        Assert.Contains(Directory.GetFiles(_folder), copy => File.ReadAllText(copy).Contains("old content"));
    }

    [Fact]
    public void Content_that_was_only_begun_is_no_older_one()
    {
        bool IsGood(byte[] data) => data.Length > 0;
        new SafeFile(FilePath, IsGood).Write("content");
        // An empty .new is what a write leaves that ended right after creating the file. The check
        // refuses it, so it must be neither read nor put aside as older content.
        File.WriteAllText(FilePath + ".new", "");

        var file = new SafeFile(FilePath, IsGood);
        Assert.Equal(("content", false), (file.ReadText(), file.WasOutdated));
        Assert.Empty(Directory.GetFiles(_folder, "*.older-*"));
    }

    /// <summary>A backup or a tool that copies files between machines puts it there.</summary>
    [Theory]
    [InlineData("")]
    [InlineData(".new")]
    public void The_newest_counts_where_an_older_file_has_come_into_its_place(string place)
    {
        new SafeFile(FilePath).Write("old content");
        // Keeps the first content under a name outside the scheme, to be put back later over a
        // newer file.
        File.Copy(FilePath, FilePath + "-backup");
        new SafeFile(FilePath).Write("newer content");
        new SafeFile(FilePath).Write("newest content");
        File.Copy(FilePath + "-backup", FilePath + place, overwrite: true);

        var file = new SafeFile(FilePath);
        // In the file's own place the old copy has overwritten the newest content, so the best one
        // left is the previous copy. Under .new it has overwritten nothing, and the file still
        // holds the newest.
        Assert.Equal(place == "" ? "newer content" : "newest content", file.ReadText());
        Assert.True(file.WasOutdated);
        Assert.Contains("old content", File.ReadAllText(Assert.Single(Directory.GetFiles(_folder, "*.older-*"))));

        // After the next write the order must be right again, or each start would report outdated
        // content.
        file.Write("next content");
        file = new SafeFile(FilePath);
        Assert.Equal(("next content", false), (file.ReadText(), file.WasOutdated));
    }

    [Fact]
    public void What_was_written_by_hand_or_by_an_earlier_version_counts()
    {
        new SafeFile(FilePath).Write("by the game");
        File.WriteAllText(FilePath, "by hand");
        // Text without a checksum line is taken because the caller brings a check that accepts it.
        Assert.Equal("by hand", new SafeFile(FilePath, _ => true).ReadText());
        File.Delete(FilePath + ".1");
        // A first line with a checksum is a header, which ReadText leaves out.
        File.WriteAllText(FilePath, "checksum 7e348919\nearlier");
        Assert.Equal("earlier", new SafeFile(FilePath, _ => true).ReadText());
    }

    [Fact]
    public void Who_has_no_patience_with_the_disk_still_has_everything_written()
    {
        var file = new SafeFile(FilePath);
        for (var i = 0; i < 100; i++)
        {
            // The queued write may still be under way when the impatient one comes. That one must
            // succeed all the same, and "soon" must not land on top of it afterwards.
            file.WriteSoon("soon"u8.ToArray());
            Assert.True(file.Write(Encoding.UTF8.GetBytes($"{i}"), patience: 0));
        }
        SafeFile.FlushAll();
        Assert.Equal("99", new SafeFile(FilePath).ReadText());
        Assert.False(File.Exists(FilePath + ".new"));
    }

    [Fact]
    public void Content_that_the_caller_rejects_counts_as_damaged_and_a_hand_written_file_is_taken_if_it_passes()
    {
        bool IsNumber(byte[] data) => int.TryParse(Encoding.UTF8.GetString(data), out _);
        // Written with a byte order mark, as some editors do. GetString would keep the mark and
        // TryParse refuse it, so it has to be gone before the check sees the data.
        File.WriteAllText(FilePath, "12", new UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        Assert.Equal("12", new SafeFile(FilePath, IsNumber).ReadText());
        new SafeFile(FilePath, IsNumber).Write("twelve");
        Assert.Equal("12", new SafeFile(FilePath, IsNumber).ReadText());
    }

    [Fact]
    public void A_write_that_fails_says_so_and_leaves_the_last_content()
    {
        var file = new SafeFile(FilePath);
        file.Write("kept");
        // A directory under that name keeps the new content from being written at all.
        Directory.CreateDirectory(FilePath + ".new");
        Assert.False(file.Write("lost"));
        Assert.Equal("kept", new SafeFile(FilePath).ReadText());
        Directory.Delete(FilePath + ".new");
        // The same instance must recover once the obstacle is gone.
        Assert.True(file.Write("written"));
    }

    /// <summary>As a virus scanner does with what was just written, or a backup with anything.</summary>
    [Theory]
    [InlineData("")]
    [InlineData(".new")]
    public void Who_holds_a_file_for_a_moment_is_waited_for(string place)
    {
        new SafeFile(FilePath).Write("old content");
        // Held once before reading and once before writing, since each has to wait on its own.
        HoldForAMoment(FilePath + place);
        var file = new SafeFile(FilePath);
        Assert.Equal(("old content", false), (file.ReadText(), file.IsUnread));
        HoldForAMoment(FilePath + place);
        Assert.True(file.Write("new content"));
        Assert.Equal("new content", new SafeFile(FilePath).ReadText());
    }

    [Fact]
    public void What_is_complete_and_could_not_take_its_place_is_found_by_the_next_start()
    {
        new SafeFile(FilePath).Write("old content");
        File.Move(FilePath, FilePath + ".1");
        // A directory in the file's place makes only the last step fail: Write returns false, yet
        // the content is complete and must be found later.
        Directory.CreateDirectory(FilePath);
        Assert.False(new SafeFile(FilePath).Write("new content"));
        Directory.Delete(FilePath);
        var file = new SafeFile(FilePath);
        Assert.Equal(("new content", null, false), (file.ReadText(), file.RestoredFrom, file.WasOutdated));
    }

    [Fact]
    public void The_last_of_many_quick_writes_is_on_the_disk_after_a_flush()
    {
        var file = new SafeFile(FilePath);
        for (var i = 0; i <= 500; i++)
            file.WriteSoon(Encoding.UTF8.GetBytes($"{i}"));
        SafeFile.FlushAll();
        Assert.Equal("500", new SafeFile(FilePath).ReadText());
    }

    [Fact]
    public void Preferences_that_another_program_holds_are_not_written_over()
    {
        DataFolder.Use(_folder);
        Preferences.SetText("old", "kept");
        SafeFile.FlushAll();
        DataFolder.Use(_folder + "-elsewhere");
        // Asking in another folder makes Preferences let go of what it holds for the first one, so
        // that the file has to be read again below.
        Preferences.Has("old");
        DataFolder.Use(_folder);
        using (new FileStream(DataFolder.File("preferences"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.False(Preferences.Has("old"));
            // Set while the file can't be read. Saving now would lose "old", so both values must
            // be there once the file is free.
            Preferences.SetText("new", "too");
        }
        Assert.Equal(("kept", "too"), (Preferences.GetText("old"), Preferences.GetText("new")));
    }

    [Fact]
    public void Preferences_keep_their_kinds_and_belong_to_their_folder()
    {
        DataFolder.Use(Path.Combine(_folder, "one"));
        Preferences.SetInt("int", -3);
        Preferences.SetFloat("float", 0.1f);
        Preferences.SetText("text", "a \"b\"\n");
        Preferences.SetBool("bool", true);

        DataFolder.Use(Path.Combine(_folder, "two"));
        Assert.False(Preferences.Has("int"));
        Assert.Equal(7, Preferences.GetInt("int", 7));

        DataFolder.Use(Path.Combine(_folder, "one"));
        // A stored true also reads as the number 1, while text that is no number gives the
        // fallback, as the last line shows.
        Assert.Equal((-3, 0.1f, "a \"b\"\n", true, 1), (Preferences.GetInt("int"), Preferences.GetFloat("float"), Preferences.GetText("text"),
            Preferences.GetBool("bool"), Preferences.GetInt("bool")));
        Assert.Equal(5, Preferences.GetInt("text", 5));
    }

    [Fact]
    public void A_second_program_can_not_claim_the_folder()
    {
        DataFolder.Use(_folder);
        // Holding the file "running" without sharing is how another program's claim looks from
        // here.
        using (new FileStream(DataFolder.File("running"), FileMode.Create, FileAccess.ReadWrite, FileShare.None))
            Assert.False(DataFolder.Claim());
        Assert.True(DataFolder.Claim());
    }

    [Fact]
    public void A_folder_that_cannot_be_written_to_is_no_folder_of_another_program()
    {
        File.WriteAllText(FilePath, "in its place"); // Nobody gets past that, also those who may do everything.
        // The path names a file, so no folder can be made there. That must throw and not return
        // false, which would mean that another program is running.
        DataFolder.Use(FilePath);
        Assert.Contains(FilePath, Assert.Throws<IOException>(() => DataFolder.Claim()).Message);
    }

    private static void HoldForAMoment(string file)
    {
        // Opened before the thread starts, so the file is surely held when the method returns.
        // OpenOrCreate makes a missing .new, which stays behind empty and must not pass for
        // content.
        var holder = new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        new Thread(() =>
        {
            Thread.Sleep(50);
            holder.Dispose();
        }).Start();
    }

    private static void Age(string file, TimeSpan by) => File.SetLastWriteTimeUtc(file, File.GetLastWriteTimeUtc(file) - by);
}
