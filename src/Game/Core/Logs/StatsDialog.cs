/*
 * Populate fills one label with two localized headings, each followed by its data: the build's
 * info, then the Default mode's user as readable JSON.
 */
namespace Quillfen;

/// <summary>The build and the player's profile, for developers.</summary>
public sealed class StatsDialog : BaseDialog
{
    public Text textLabel = null!;

    public void Populate()
    {
        string[] lines =
        [
            LocalizationManager.instance.GetText("StatsDialog_BuildInfoHeading"),
            BuildManifest.GetInfoText(),
            LocalizationManager.instance.GetText("StatsDialog_UserModel"),
            JsonUtil.ConvertToJSONStringReadable(UserManager.instance.GetUser(GameMode.Default)),
        ];
        // Each piece brings its own line break, so the text ends in one.
        textLabel.Value = string.Concat(lines.Select(line => line + "\n"));
    }
}
