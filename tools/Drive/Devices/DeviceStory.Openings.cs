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
            story.Restore(here);
        }),
        ("Left open here, played there", (story, here, there) =>
        {
            story.SignInAt("Ida", here, there);
            story.LetPlay(here);
            story.LetPass(40);
            story.LetPlay(there);
            story.Close(there);
            story.LetPass(330);
        }),
        ("Another player between", (story, here, there) =>
        {
            story.SignInAt("Ida", here, there);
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

    /// <summary>The logins tell nonsense, and whoever reads the records gets the truth.</summary>
    private void LogInBadly(Device here, Device there, Trouble trouble)
    {
        SignInAt("Ida", here, there);
        LetPlay(here);
        Close(here);
        LetPlay(there);
        Close(there);
        Expect(here, "LoginWithMarravista", trouble, 1000);
        LetPlay(here);
    }
}
