using System.Text.Json.Nodes;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Several devices of one player, and the way to their backend.</summary>
public abstract class DeviceTests : IDisposable
{
    readonly List<IDisposable> m_open = [];

    protected static PlayFabManager Backend => PlayFabManager.instance;

    /// <summary>What the player has done.</summary>
    protected static int Progress
    {
        get => UserManager.instance.GetCounter("progress", GameMode.Default);
        set
        {
            UserManager.instance.SetCounter("progress", value, GameMode.Default);
            SessionManager.instance.Touch();
        }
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

    /// <summary>The campaign that the only account has.</summary>
    protected static string ReadAccount(HeadlessGame game) => (string)Open(game, out _, out _)["data"]!["user"]!;

    /// <summary>Puts a campaign into the only account, as another device would.</summary>
    protected static void WriteAccount(HeadlessGame game, string campaign)
    {
        var records = Open(game, out var files, out var name);
        records["data"]!["user"] = campaign;
        Assert.True(files.Write(name, records.ToJsonString()));
    }

    /// <summary>On another device of the only account.</summary>
    protected static void PlayElsewhere(HeadlessGame game, int progress)
    {
        var user = JsonNode.Parse(ReadAccount(game))!;
        (user["counters"]!["progress"], user["uploads"]!["elsewhere" + progress]) = (progress, 1);
        WriteAccount(game, user.ToJsonString());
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

    static JsonNode Open(HeadlessGame game, out CloudFiles files, out string name)
    {
        var folder = Path.Combine(game.SharedFolder, "cloud");
        (files, name) = (new(folder), "players/" + Path.GetFileName(Assert.Single(Directory.GetFiles(Path.Combine(folder, "players"), "*.json"))));
        return JsonNode.Parse(files.Read(name)!)!;
    }
}
