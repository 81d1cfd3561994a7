using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>One run of the automated player: the game, its clock, and what is written down about it.</summary>
public sealed class BotRun : IDisposable
{
    /// <summary>While the game is busy with itself, as in a retirement, nobody decides how long a frame takes.</summary>
    private const double BusyFrame = 0.05;

    /// <summary>The office from which on events are open.</summary>
    private const int Experience = 10;

    private readonly HeadlessGame _game;
    private readonly BotReport _report;
    private readonly BotOptions _options;
    private double _frame;
    private double _absence;
    private double _time;
    private bool _isOver;

    public BotRun(BotOptions options)
    {
        _options = options;
        var isNew = options.ClaimSaves();
        _game = new HeadlessGame(options.Data);
        if (isNew)
            _game.Now = options.From;
        Player = new BotPlayer(options.Seed);
        Chance.Roll = new Random(options.Seed).NextSingle;
        _report = new BotReport(options, Player);
        Current = this;
    }

    /// <summary>The one that is under way.</summary>
    public static BotRun Current { get; private set; } = null!;

    public BotPlayer Player { get; }

    public BotReport Report => _report;

    /// <summary>Plays to the end. Answers whether nothing was logged as an error and all came up to what the profile expects.</summary>
    public bool Play()
    {
        _game.Start();
        var habits = LoadProfileData.Load(_options.Profile)?.main;
        if (habits?.eventMode == true)
            GoToEvent();
        InterfaceMapper.instance.Bind<IBotActionMap>().ToSingleton<PlayerActionMap>();
        EventBus.instance.AddListener(BotEventKeys.BOT_COMPLETE, End);
        _report.Begin();
        MrBotController.instance.StartMrBot(new MrBotSettings { profileName = _options.Profile, daysToRun = _options.Days, autoAscend = habits?.neverAscends != true });
        var profile = MrBotController.instance.GetMrBot()?.profile ?? new BotProfileData();
        if (_options.Days > 0)
            profile.main.loopsToRun = int.MaxValue;
        while (!_isOver)
            PlayFrame();
        return _report.Close(profile.expect, _game.Errors);
    }

    /// <summary>The frame that comes takes so long.</summary>
    public void Pass(double seconds) => _frame += seconds;

    /// <summary>After this frame the game is left alone for so long.</summary>
    public void Leave(double seconds) => _absence += seconds;

    public void Dispose()
    {
        EventBus.instance.RemoveListener(BotEventKeys.BOT_COMPLETE, End);
        InterfaceMapper.instance.Bind<IBotActionMap>().ToSingleton<BotActionMap>();
        _report.Dispose();
        _game.Dispose();
    }

    /// <summary>As somebody who is in office, but new to events.</summary>
    private void GoToEvent()
    {
        if (GameManager.instance.gameMode == GameMode.UserEvent)
            return;
        _game.SetLevel(Experience);
        _game.Set("ChiefOfStaff", 1); // The second office brought one.
        _game.EnterEvent();
    }

    private void End() => _isOver = true;

    private void PlayFrame()
    {
        var seconds = _frame > 0 ? _frame : BusyFrame;
        _frame = 0;
        _game.RunFrame(seconds);
        Player.Played += seconds;
        if (_absence > 0)
        {
            Player.Leave();
            _game.Minimise().Wait(_absence).Restore();
            seconds += _absence;
            _absence = 0;
        }
        // Warps have moved the player's time on by themselves.
        _time += seconds;
        BotTimeTracker.time += (int)_time;
        _time -= (int)_time;
        if (!GameManager.IsReady())
            return;
        if (DialogManager.instance.HasActiveDialog())
            DialogManager.instance.CloseAllActiveDialogs();
        _report.Look(BotTimeTracker.time);
    }
}
