/*
 * Works the missions screen through its buttons: the feature button that opens it, the tabs, the
 * collect buttons and a press that lasts past midnight. SmallMissions supplies the game with a
 * handful of missions, and its Shake method makes progress on them. After an action the tests run
 * the game for a moment, because the page catches up in later frames.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class ContractsScreenTests : IDisposable
{
    readonly SmallMissions m_missions = new();

    HeadlessGame game => m_missions.game;

    public void Dispose() => m_missions.Dispose();

    [Fact]
    public void The_button_opens_the_missions_from_its_level_on()
    {
        var button = (ContractsButton)Template.Build("ContractsButton", UIManager.instance.Object).GetComponent<BaseFeatureButton>()!;
        // Each pass adds one election to the saved stat, so the passes run at levels 1 and 2 and
        // depend on their order.
        foreach (var (level, state, dialog) in new[]
        {
            (1, BehaviouralStatesButton.STATES.LOCKED, nameof(FancyAlertDialog)),
            (2, BehaviouralStatesButton.STATES.UNLOCKED, nameof(ContractsDialog)),
        })
        {
            UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 1, GameMode.Default);
            button.Refresh();
            button.OnClick();
            game.Wait(1);
            Assert.Equal((level, state, dialog), (level, button.currentState, game.Dialogs.Single()));
            // Single above allows just one open dialog, so this pass must clear its own before the
            // next.
            game.CloseDialogs();
        }
    }

    [Fact]
    public void Collecting_pays_and_the_page_follows_the_day()
    {
        var dialog = Open();
        Assert.Equal("hands tiers left right", Rows());
        m_missions.Shake(3);
        // Progress alone does not move the rows under the player's finger.
        Assert.Equal("hands tiers left right", Rows());
        game.Tap("WEEKLY");
        game.Wait(1);
        Assert.Equal("week", Rows());
        game.Tap("DAILY");
        game.Wait(1);

        // This row is "hands": it pays its 2 favors and then drops to the end.
        game.Tap("ContractsGridItem[1]/COLLECT");
        game.Wait(1);
        Assert.Equal((2, "tiers left right hands"), (m_missions.Favors, Rows()));
        Assert.Equal("2", game.Read("contractsCurrencyContainer/label"));

        m_missions.PassMidnight();
        // The new day makes "hands" claimable anew later on, so it leaves the end of the list.
        Assert.Equal("tiers hands left right", Rows());
        Assert.Equal("New in 23h 59m", dialog.remainingTime.Value);
        Assert.Empty(game.Errors);

        // Sorts by where the rows stand on the stage, since the order of the cells need not be the
        // order seen. The name is the third part of the text key, so the keys need at least two
        // underscores.
        string Rows() => string.Join(' ', dialog.contractsGridItems.Cells<ContractsGridItem>().OrderBy(row => row.Object.Position.Y + row.Object.Box.Top)
            .Select(row => row.contractName.Value.Split('_')[2].ToLowerInvariant()));
    }

    /// <summary>The finger is down when the mission's time runs out, and lifted in the next frame or a while after.</summary>
    [Theory]
    [InlineData(ContractType.DAILY, 2, 0)]
    [InlineData(ContractType.DAILY, 2, 1)]
    [InlineData(ContractType.WEEKLY, 1000, 0)]
    [InlineData(ContractType.WEEKLY, 1000, 1)]
    public void What_was_pressed_before_midnight_pays_once(string type, int favors, int held)
    {
        game.Now = new DateTime(2027, 3, 2, 23, 50, 0, DateTimeKind.Utc); // On Wednesday the next week begins.
        game.Wait(1);
        m_missions.Shake(type == ContractType.DAILY ? 3 : 4);
        Open().SelectPanel(type);
        game.Wait(1);
        game.Now = new DateTime(2027, 3, 2, 23, 59, 59, 900, DateTimeKind.Utc);
        var button = game.Dialog<ContractsDialog>().contractsGridItems.Cells<ContractsGridItem>().First(row => row.mission!.name is "hands" or "week").collectButton;
        // Keeps the place, not the button: the rows may change before the finger lifts, and the
        // release must hit the same spot.
        var place = button.Object.StageRect;
        game.PointerDown(new(place.MidX, place.MidY));
        Assert.True(button.IsPressed);
        // The press is 100 ms before midnight. With held 0, the frame ends 1 ms short of it and
        // the next 5 ms pass with no frame, so the release meets a day the game has not begun yet.
        // Otherwise the frame of 0.2 s crosses midnight itself.
        game.RunFrame(held == 0 ? 0.099 : 0.2);
        game.Now = game.Now.AddMilliseconds(held == 0 ? 5 : 0);
        game.Wait(held);
        game.PointerUp(new(place.MidX, place.MidY));
        game.Wait(1);
        Assert.Equal(favors, m_missions.Favors);
        // The late press has used up the old reward, and the new mission has no progress yet.
        Assert.False(SmallMissions.Claim(type == ContractType.DAILY ? "hands" : "week"));
        Assert.Empty(game.Errors);
    }

    ContractsDialog Open()
    {
        var dialog = DialogHelper.Open<ContractsDialog>(dialog => dialog.Populate(ContractType.DAILY))!;
        game.Wait(1);
        return dialog;
    }
}
