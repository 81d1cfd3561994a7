/*
 * Turns what people do with their devices into commands for the programs, and checks what comes
 * back. Do writes a line and hands over to Tell, which sends the command, moves the story's clock,
 * notes payments and throws an InvalidOperationException when a device shows something wrong; Play
 * catches it and makes it the story's result. Deeds of playing go through MakeReady first, which
 * opens the game and answers its questions. What they leave is kept in _marks, _runs, _early and
 * _givenUp, from which FindLoss judges the story in the end.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Bandwagon.Engine;

namespace Bandwagon.Drive;

/// <summary>What people do with their devices, and what happens to them.</summary>
public sealed partial class DeviceStory
{
    private static readonly string[] s_calls =
        ["GetUserData", "UpdateUserData", "LoginWithCustomID", "LoginWithMarravista", "LinkMarravista", "LinkCustomID", "ExecuteCloudScript"];

    private static readonly Trouble[] s_troubles =
    [
        Trouble.Refused, Trouble.CutOff, Trouble.Twice, Trouble.Rubbish, Trouble.ExpiredTicket, Trouble.SlowQuestion, Trouble.SlowAnswer,
        Trouble.NoRecords, Trouble.OldRecords, Trouble.SenselessRecord,
    ];

    private void Do(Device device, string words, string deed, params string[] details)
    {
        // Written before the device is told, so that the last line shows the deed even if Tell
        // throws.
        _lines.Add(string.Create(CultureInfo.InvariantCulture, $"{_now:ddd HH:mm:ss}  {device.Name}: {words}"));
        Tell(device, deed, details);
    }

    private void Tell(Device device, string deed, params string[] details)
    {
        var view = device.Do(_now, deed, details);
        // A device that answers with an earlier time doesn't turn the story's clock back.
        _now = view.Now > _now ? view.Now : _now;
        // TryAdd lets a payment through only when it is first seen, and gives it to whoever is
        // signed in at that moment, or to a guest. FindMistake looks up the run of each purchase,
        // so this has to come before it.
        foreach (var (paid, run) in view.Paid.Where(paid => _marks.TryAdd(paid.Key, device.Player)))
        {
            _runs[paid] = run;
            _lines.Add($"    {paid} is paid for");
        }
        // Once something is won, the campaign no longer gives way, so its marks of the present run
        // must survive from now on. Marks of other runs stay early.
        if (view.HasWon)
            _early.ExceptWith(view.Marks.Where(mark => _runs.GetValueOrDefault(mark) == view.Run));
        var trouble = view.Trouble != "" ? view.Trouble : FindStranger(device) + FindMistake(view);
        if (trouble != "")
            throw new InvalidOperationException($"On {device.Name}: {trouble}");
    }

    /// <summary>What a guest has played belongs to whoever signs in there, and whoever signs out plays on as a guest.</summary>
    private string FindStranger(Device device)
    {
        // With nobody signed in nothing is strange, and neither is a mark of a guest or one not
        // noted yet. Marks of the campaign offered in a question count as seen too.
        var (player, view) = (device.Player, device.View);
        bool IsStrange(string mark) => player != "" && _marks.GetValueOrDefault(mark, "") is var owner && owner != "" && owner != player;
        return view.Marks.Concat(view.Other ?? []).FirstOrDefault(IsStrange) is { } strange ? $"{player} sees {strange} of {_marks[strange]}." : "";
    }

    /// <summary>What was bought in an event is counted there, or in the campaign if it came late.</summary>
    private string FindMistake(DeviceView view)
    {
        // Purchases made in an event may or may not be among the given ones, those of the campaign
        // must be. With three bought, one of them in an event, two or three given is right, and
        // one or four is a mistake.
        var bought = view.Marks.Where(mark => !IsDeed(mark)).ToArray();
        var isRight = view.Given <= bought.Length && view.Given >= bought.Count(mark => _runs[mark] == "");
        return isRight ? "" : $"Of {bought.Length} purchases, {view.Given} were given.";
    }

    // ---- Opening and leaving ----

    /// <summary>Opens the game and answers what it asks. False if the player leaves a question open.</summary>
    private bool MakeReady(Device device, bool isPatient = false)
    {
        Open(device);
        var asked = new List<string>();
        while (device.View.Other is { } there)
        {
            if (_dice.Next(4) == 0)
                Escape(device);
            if (!isPatient && _dice.Next(4) == 0)
                return false;
            // The same question may come twice, the third time ends the story. Anything new on
            // either side makes it another question.
            var question = $"here {Describe(device.View.Marks)}, there {Describe(there)}";
            // Once more is fine: the other campaign may have gone on while the question was open.
            if (asked.Count(earlier => earlier == question) == 2)
                throw new InvalidOperationException($"On {device.Name} the same is asked again and again: {question}");
            asked.Add(question);
            Choose(device, there, isHere: _dice.Next(2) == 0);
        }
        return true;
    }

    private void Open(Device device)
    {
        if (!device.IsOpen)
        {
            device.IsOpen = true;
            Do(device, "opens the game", "open");
        }
        Restore(device);
        // Writes no line, but gives the device a turn before MakeReady looks in device.View for a
        // question.
        Tell(device, "wait");
    }

    private void Choose(Device device, string[] there, bool isHere)
    {
        var here = device.View.Marks;
        Questions++;
        // Needless if one side has all that the other has: here 1+2 and there 1 counts, here 1+2
        // and there 1+3 doesn't.
        NeedlessQuestions += here.Except(there).Any() && there.Except(here).Any() ? 0 : 1;
        Do(device, $"is asked: here {Describe(here)}, there {Describe(there)}. Chooses {(isHere ? "this one" : "the other")}",
            "answer", isHere ? nameof(Quillfen.ConfirmDialog.acceptButton) : nameof(Quillfen.ConfirmDialog.cancelButton));
        // The other campaign may have gone on elsewhere while the question was open.
        var (chosen, other) = isHere ? (here, there) : ([.. there, .. device.View.Marks], here);
        // Given up is only what the chosen campaign lacks, and of an event only if the chosen one
        // has a deed in the same run that isn't early. Say 2 was played in the campaign there and
        // 3 in an event there: choosing here gives up 2, but 3 must still turn up if here has no
        // such deed.
        _givenUp.UnionWith(other.Except(chosen).Where(mark => IsPlayed(_runs.GetValueOrDefault(mark, ""), chosen)));
    }

    /// <summary>A run of an event that only the other campaign has played comes along.</summary>
    private bool IsPlayed(string run, string[] marks) =>
        run == "" || marks.Except(_early).Any(mark => IsDeed(mark) && _runs.GetValueOrDefault(mark) == run);

    private static bool IsDeed(string mark) => mark.StartsWith(Mark, StringComparison.Ordinal);

    private void Escape(Device device) => Do(device, "is asked, and presses Escape", "escape");

    private void Minimise(Device device)
    {
        if (!device.IsOpen || device.IsMinimised)
            return;
        device.IsMinimised = true;
        Do(device, "minimises the game", "minimise");
    }

    private void Restore(Device device)
    {
        if (!device.IsMinimised)
            return;
        device.IsMinimised = false;
        Do(device, "brings the game back", "restore");
    }

    private void Close(Device device)
    {
        if (!device.IsOpen)
            return;
        device.IsOpen = device.IsMinimised = false;
        Do(device, "closes the game", "quit");
    }

    /// <summary>While the game starts, ends, comes back or just runs.</summary>
    private void LosePower(Device device)
    {
        var (words, deed) = !device.IsOpen ? ("opens the game", "open")
            : device.IsMinimised ? ("brings the game back", "restore")
            : _dice.Next(2) == 0 ? ("closes the game", "quit")
            : ("waits", "rest");
        Die(device, words, deed, PickMoment());
    }

    private void Die(Device device, string words, string deed, KillMoment moment, params string[] details)
    {
        // The device is off afterwards, whatever it was doing, so the next Open starts the game
        // again.
        device.IsOpen = device.IsMinimised = false;
        Do(device, $"{words}, and loses power ({moment})", deed, [.. details, moment.ToString()]);
    }

    /// <summary>
    /// Either true with 0 to 11 or false with 0 to 59, as Next leaves out its upper bound.
    /// </summary>
    private KillMoment PickMoment() => _dice.Next(2) == 0 ? new(true, _dice.Next(12)) : new(false, _dice.Next(60));

    // ---- Playing ----

    /// <param name="isNew">He may have won nothing before.</param>
    private void LetPlay(Device device, bool isNew = false)
    {
        if (!MakeReady(device))
            return;
        // Winning first takes the campaign out of the early ones, so that the mark that follows
        // has to survive. With isNew this is left out, and the mark may be an early one.
        if (!isNew && !device.View.HasWon)
            LeaveMark(device, "wins an office", "win");
        LeaveMark(device, "plays", "play");
    }

    private void LeaveMark(Device device, string words, string deed)
    {
        // Payments are in _marks as well, so the numbers can have gaps: after deed 1 and one
        // payment comes deed 3.
        var mark = Mark + (_marks.Count + 1);
        Do(device, $"{NameOf(device.Player)} {words} ({mark})", deed, mark);
        if (device.View.Marks.Concat(device.View.Other ?? []).Contains(mark))
            Note(mark, device);
        else if (device.View.Other is null) // Else he was asked before he could play.
            throw new InvalidOperationException($"On {device.Name}: {mark} is gone at once.");
    }

    private void Note(string mark, Device device)
    {
        (_marks[mark], _runs[mark]) = (device.Player, device.View.Run);
        if (!device.View.HasWon)
            _early.Add(mark);
    }

    private void GoToEvent(Device device)
    {
        if (MakeReady(device) && device.View.Run == "")
            Do(device, $"{NameOf(device.Player)} goes to the event", "enter");
    }

    private void LeaveEvent(Device device)
    {
        if (MakeReady(device) && device.View.Run != "")
            Do(device, $"{NameOf(device.Player)} leaves the event", "leave");
    }

    private void Pay(Device device)
    {
        if (!MakeReady(device))
            return;
        // Either way the payment is noted in Tell when a device first reports it, which may be
        // well after the power was lost.
        if (_dice.Next(2) == 0)
            Do(device, $"{NameOf(device.Player)} pays", "pay");
        else
            Die(device, $"{NameOf(device.Player)} pays", "pay", PickMoment());
    }

    private void SignIn(Device device, string name)
    {
        if (!MakeReady(device) || device.Player == name)
            return;
        if (_dice.Next(4) == 0)
            Die(device, $"{name} signs in", "sign in", PickMoment(), name);
        else if (_dice.Next(4) == 0)
            TakePlace(device, name, Pick(s_people));
        else
            Do(device, $"{name} signs in", "sign in", name);
    }

    /// <summary>Two sign in right after each other.</summary>
    private void TakePlace(Device device, string first, string second)
    {
        device.Players.Add(first); // What a guest has played may be his now.
        Do(device, $"{first} signs in, and at once {second} takes the place", "sign in", first, second);
    }

    private void SignOut(Device device)
    {
        if (MakeReady(device) && device.Player != "")
            Do(device, $"{device.Player} signs out", "sign out");
    }

    // ---- What nobody does ----

    private void LetTimePass()
    {
        // Long spans, up to more than a day, pass only while no game is in use; otherwise it stays
        // under fifteen minutes.
        var isQuiet = _devices.All(device => !device.IsOpen || device.IsMinimised);
        LetPass(_dice.Next(10) switch
        {
            < 4 => _dice.Next(1, 15),
            < 8 => _dice.Next(15, 330),
            _ => isQuiet ? _dice.Next(3600, 100_000) : _dice.Next(330, 900),
        });
    }

    /// <summary>For all devices in turns, so that they meet at the backend.</summary>
    private void LetPass(int seconds)
    {
        _lines.Add($"{seconds} seconds pass");
        var end = _now.AddSeconds(seconds);
        // A quarter of the time per turn, but at least 5 seconds: 330 seconds make four turns of
        // 82 and one of 2. Tell may move the clock on as well, so there can be fewer.
        for (var step = Math.Max(seconds / 4, 5); _now < end;)
        {
            _now = _now.AddSeconds(step) is var next && next < end ? next : end;
            foreach (var device in _devices)
                Tell(device, "wait");
        }
    }

    private void MakeTrouble(Device device) => Expect(device, Pick(s_calls), Pick(s_troubles), _dice.Next(1, 5));

    private void Expect(Device device, string call, Trouble trouble, int times)
    {
        // On the game's own way to its backend the request is dropped, without a line.
        if (_road != "")
            Do(device, $"the next {times} {call} meet {trouble}", "expect", call, $"{trouble}", $"{times}");
    }

    /// <summary>The backend's disk damages a campaign for good.</summary>
    private void Damage()
    {
        var cloud = Path.Combine(_folder, "shared", "cloud");
        // Without the checksum in its first line, a file counts as written by hand.
        JsonNode? Read(string name) => Path.Combine(cloud, name) is var file && File.Exists(file)
            ? JsonNode.Parse(File.ReadAllText(file).Split('\n', 2)[^1])
            : null;
        // Nothing happens while there is no file of accounts, or no account in it.
        if (Read("accounts.json") is not JsonObject { Count: > 0 } accounts)
            return;
        var name = $"players/{Pick(accounts.ToArray()).Key}.json";
        if (Read(name) is not { } player || player["data"]!["user"] is null)
            return;
        var rubbish = Pick(CloudRoad.Senseless);
        (player["data"]!["user"], player["version"]) = (rubbish, (int)player["version"]! + 1);
        new SafeFile(Path.Combine(cloud, name), _ => true).Write(player.ToJsonString());
        _lines.Add($"The backend has \"{rubbish}\" in the place of a campaign");
    }
}
