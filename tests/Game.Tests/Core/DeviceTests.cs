using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Several devices of one player, and the way to their backend.</summary>
public abstract class DeviceTests : IDisposable
{
    readonly List<IDisposable> m_open = [];

    protected static PlayFabManager Backend => PlayFabManager.instance;

    protected static int Progress
    {
        get => UserManager.instance.GetCounter("progress", GameMode.Default);
        set => UserManager.instance.SetCounter("progress", value, GameMode.Default);
    }

    public void Dispose()
    {
        m_open.Reverse();
        m_open.ForEach(thing => thing.Dispose());
        GC.SuppressFinalize(this);
    }

    protected static void AssertTold(string alert)
    {
        Assert.True(DialogManager.instance.TryGetQueuedDialog<AlertDialog>(out var dialog));
        Assert.Equal(LocalizationManager.instance.GetText("AlertTitle_" + alert), dialog.titleText!.Value);
    }

    protected static void SignIn(HeadlessGame game)
    {
        var publisher = MarravistaManager.instance.publisher;
        if (publisher.Accounts is [var known, ..])
            publisher.SignIn(known);
        else
            publisher.SignUp("Ida");
        game.Wait(5);
        game.Start();
    }

    protected CloudRoad Take(Road road)
    {
        var way = new CloudRoad(road);
        m_open.Add(way);
        return way;
    }

    /// <summary>Another one of the same player, if one is given.</summary>
    protected HeadlessGame Device(HeadlessGame? other = null)
    {
        var game = new HeadlessGame();
        if (other != null)
            game.SharedFolder = other.SharedFolder;
        m_open.Add(game);
        return game;
    }
}
