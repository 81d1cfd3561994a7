/*
 * Shows the player's name, place and movement on a board. Populate fills the labels from the entry
 * and hands the present position minus the last one to ShowChange, which picks the arrow, number
 * and note. Positions count from 0 with the best first, so a negative difference is a gain.
 */
namespace Quillfen;

/// <summary>The player's own place on a board, and how many places were won or lost since the latest score was sent.</summary>
public class LeaderboardPlayerInfoPanel : Component
{
    /// <summary>For who hasn't chosen a name yet.</summary>
    public Button nameInfoButton = null!;
    public Text nameLabel = null!;
    public Text positionLabel = null!;
    public SceneObject positionChangeContainer = null!;
    public Image positionUpIcon = null!;
    public Image positionDownIcon = null!;
    public Text positionChangeLabel = null!;

    /// <summary>Since when the places are counted.</summary>
    public Text? positionChangeNote;

    public virtual void Populate(PlayerLeaderboardEntry? entry, int lastPosition)
    {
        // Without an entry the labels keep what they had; a subclass that wants them hidden does
        // so itself.
        if (entry == null)
            return;
        nameInfoButton.Object.SetActive(!SessionManager.instance.HasDisplayName());
        nameLabel.Value = LeaderboardTexts.Get("LeaderboardPlayerName", "name", LeaderboardTexts.GetRowName(entry));
        positionLabel.Value = LeaderboardTexts.Get("LeaderboardPosition", "position", LeaderboardTexts.FormatPosition(entry.Position));
        // A negative last position means there is nothing to compare with, so the whole block is
        // hidden and ShowChange is skipped.
        positionChangeContainer.SetActive(lastPosition >= 0);
        if (lastPosition >= 0)
            ShowChange(entry.Position - lastPosition);
    }

    public void OnNameInfoClick() => SessionManager.instance.DisplayUpdateDisplayNameConfirmationDialog();

    /// <summary>
    /// Going from position 9 to 6 gives -3: the up arrow shows, and the number is made from 3,
    /// without the sign. At 0 both arrows and the number are hidden, and the note takes its other
    /// text.
    /// </summary>
    void ShowChange(int places)
    {
        positionUpIcon.Object.SetActive(places < 0);
        positionDownIcon.Object.SetActive(places > 0);
        positionChangeLabel.Object.SetActive(places != 0);
        positionChangeLabel.Value = StringUtil.AbbreviateNumber(Math.Abs(places), 2, trimZeroPrecision: true);
        if (positionChangeNote != null)
            positionChangeNote.Value = LocalizationManager.instance.GetText(places == 0 ? "leaderboard_place_kept" : "leaderboard_place_changed");
    }
}
