/*
 * Holds the fixed beginnings of the hard stories and the steps they share. Begin picks one by the
 * story's number, writes its title and runs it with the first two devices, after which GoOn adds
 * random deeds; so a new or moved entry changes which story numbers begin with what. The entries
 * use the same deeds as the random part, and an InvalidOperationException from these ends the
 * story. An entry that calls Choose itself needs an open question on that device.
 */
namespace Bandwagon.Drive;

/// <summary>The orders of events in which something was lost once, or would be lost most easily.</summary>
public sealed partial class DeviceStory
{
    /// <summary>Each is told with two devices.</summary>
    private static readonly (string Words, Action<DeviceStory, Device, Device> Happen)[] s_openings =
    [
        ("Minimised here, played there", (story, here, there) =>
        {
            story.SignInAt("Ida", here, there);
            story.LetPlay(here);
            story.Minimise(here);
            story.LetPlay(there);
            story.Close(there);
            // This device has had no turn since it was minimised, so it comes back after the
            // campaign was played on without it.
            story.Restore(here);
        }),
        ("Left open here, played there", (story, here, there) =>
        {
            story.SignInAt("Ida", here, there);
            story.LetPlay(here);
            story.LetPass(40);
            story.LetPlay(there);
            story.Close(there);
            // Time alone has to bring the news: the open game gets turns while the clock runs, but
            // nobody restarts or restores it.
            story.LetPass(330);
        }),
        ("Another player between", (story, here, there) =>
        {
            story.SignInAt("Ida", here, there);
            // The refusals come first, so that what Ida plays may still be only on this device
            // when Gus takes her place.
            story.Expect(here, "UpdateUserData", Trouble.Refused, 6);
            story.LetPlay(here);
            story.SignInAt("Gus", here);
            story.LetPlay(here);
            story.LetPlay(there);
            story.Close(there);
            story.SignInAt("Ida", here);
        }),
        ("Paid before the account has come", (story, here, there) =>
        {
            story.SignInAt("Ida", here);
            story.LetPlay(here);
            story.Close(here);
            story.LetPlay(there);
            story.Expect(there, "LinkMarravista", Trouble.SlowQuestion, 1);
            story.SignInAt("Ida", there);
            // After the store has noted it, and before it is delivered.
            story.Die(there, "Ida pays", "pay", new KillMoment(true, 3));
            story.MakeReady(there, isPatient: true);
        }),
        ("Logins without records", (story, here, there) => story.LogInBadly(here, there, Trouble.NoRecords)),
        ("Logins with old records", (story, here, there) => story.LogInBadly(here, there, Trouble.OldRecords)),
        ("A damaged account", (story, here, there) =>
        {
            story.SignInAt("Ida", here, there);
            story.LetPlay(here);
            story.Close(here);
            story.Damage();
            story.LetPlay(here);
        }),
        ("An event played there, and the campaign from here", (story, here, there) =>
        {
            story.ComeFar(here, there);
            story.GoToEvent(there);
            story.Part(here, there);
            // Answered directly and not by MakeReady, whose dice might choose the other way. What
            // was played in the event must come along although the campaign from here is chosen.
            story.Choose(there, there.View.Other!, isHere: false);
        }),
        ("An event that is only looked at here, and played there", (story, here, there) =>
        {
            story.ComeFar(here, there);
            story.GoToEvent(here);
            story.GoToEvent(there);
            story.LetPlay(there);
            // If nothing is won yet, this mark is an early one. IsPlayed leaves such marks out, so
            // choosing this side doesn't give up what was played in the event there.
            story.LetPlay(here, isNew: true);
            story.Close(there);
            story.LetPass(40);
            story.Choose(here, here.View.Other!, isHere: true);
        }),
        ("Two who share a computer, before anything is won", (story, here, there) =>
        {
            story.SignInAt("Ida", here, there);
            story.Expect(here, "UpdateUserData", Trouble.Refused, 9);
            // Without anything won, Ida's mark may give way to what she plays there, but it must
            // still not turn up with Gus.
            story.LetPlay(here, isNew: true);
            story.SignInAt("Gus", here);
            story.LetPlay(here);
            story.LetPlay(there);
            story.Close(there);
            story.SignInAt("Ida", here);
        }),
        ("Another player during a slow login", (story, here, there) =>
        {
            story.SignInAt("Ida", there);
            story.LetPlay(there);
            story.Close(there);
            story.Open(here);
            // Only one login is slow, so its answer may come when Gus has already taken the place.
            story.Expect(here, "LoginWithMarravista", Trouble.SlowAnswer, 1);
            story.TakePlace(here, "Ida", "Gus");
            story.SignOut(here);
            story.LetPlay(here);
            story.SignInAt("Gus", here);
        }),
        ("A question that is closed with Escape", (story, here, there) =>
        {
            story.SignInAt("Ida", here, there);
            story.Part(here, there);
            // Nothing is chosen by this, so the marks of both sides still have to be found, unless
            // a later answer gives them up.
            story.Escape(there);
        }),
        ("A question at the end of an event", (story, here, there) =>
        {
            story.SignInAt("Ida", here, there);
            story.Close(here);
            story.Close(there);
            // Kept before the clock moves, for NextEventEnd counts from _now: 40 seconds after
            // this end it would already be a week later.
            var end = story.NextEventEnd;
            story._now = end.AddMinutes(-4);
            story.GoToEvent(there);
            story.LetPass(40);
            story.LetPlay(here);
            story.Close(here);
            story._now = end.AddSeconds(-10);
            story.LetPlay(there);
            // Nobody has closed what tells of the end when the question comes.
            story._now = end.AddSeconds(40);
            story.Do(there, "is looked at again", "wait");
        }),
    ];

    /// <summary>Without trouble.</summary>
    private void SignInAt(string name, params Device[] devices)
    {
        foreach (var device in devices)
        {
            MakeReady(device, isPatient: true);
            Do(device, $"{name} signs in", "sign in", name);
        }
    }

    /// <summary>Both have a campaign that has come far enough for events.</summary>
    private void ComeFar(Device here, Device there)
    {
        SignInAt("Ida", here);
        GoToEvent(here);
        LeaveEvent(here);
        LetPass(40);
        SignInAt("Ida", there);
    }

    /// <summary>Both play, and whoever does it there is asked which campaign goes on.</summary>
    private void Part(Device here, Device there)
    {
        LetPlay(there);
        LetPlay(here);
        Close(here);
        LetPass(40);
        // Callers may choose from there.View.Other right afterwards, so it must not be null. Play
        // turns the exception into the story's result.
        if (there.View.Other is null)
            throw new InvalidOperationException($"Nobody is asked on {there.Name}.");
    }

    /// <summary>The logins tell nonsense, and whoever reads the records gets the truth.</summary>
    private void LogInBadly(Device here, Device there, Trouble trouble)
    {
        SignInAt("Ida", here, there);
        LetPlay(here);
        Close(here);
        LetPlay(there);
        Close(there);
        // Set while this device is closed, so that logins from its next start on meet it; by then
        // the campaign has gone on there.
        Expect(here, "LoginWithMarravista", trouble, 1000);
        LetPlay(here);
    }
}
