using Quillfen;

namespace Bandwagon.Drive;

/// <summary>
/// What profiles can ask for besides the game's own actions: to play as a person does, second by second, on a clock that really goes on, so that boosts end and
/// days begin.
/// </summary>
public sealed class PlayerActionMap : IBotActionMap
{
    private readonly BotActionMap _others = new();

    private readonly Dictionary<string, Action<BotStateAction>> _actions = new()
    {
        ["tutorial"] = _ => Player.FollowTutorial(),
        ["tap"] = _ => Player.Tap(),
        ["buy"] = action => Player.Buy(action.buyPreference ?? ""),
        ["spend"] = _ => Player.Spend(),
        ["speed_boost"] = _ => Player.UseSpeedBoost(),
        ["errands"] = _ => Player.RunErrands(),
        ["shop"] = _ => Player.GoShopping(),
        ["collect"] = _ => Player.Collect(),
        ["retire_when_worth"] = _ => Player.RetireWhenWorth(),
        ["retire_at_dot"] = _ => Player.RetireAtDot(),
        ["pass"] = action => BotRun.Current.Pass(action.time),
        ["leave"] = action => BotRun.Current.Leave(action.time),
    };

    private static BotPlayer Player => BotRun.Current.Player;

    public List<IBotAction> CreateFromProfileData(BotStateAction botStateAction) => _actions.TryGetValue(botStateAction.name, out var action)
        ? [new PlayerAction(() => action(botStateAction))]
        : _others.CreateFromProfileData(botStateAction);

    private sealed class PlayerAction(Action action) : IBotAction
    {
        public void Execute() => action();
    }
}
