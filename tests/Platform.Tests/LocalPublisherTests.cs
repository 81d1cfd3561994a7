using Xunit;

namespace Bandwagon.Platform.Tests;

/// <summary>Two devices of one computer, and accounts that both know.</summary>
[Collection("Log")]
public sealed class LocalPublisherTests : IDisposable
{
    private readonly Queue<Action> _later = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("bandwagon-publisher-").FullName;
    private readonly List<string> _heard = [];
    private string? _accounts;
    private string? _values;
    private Action _closeWindow = () => { };

    private string LogPath => Path.Combine(_folder, "events.jsonl");

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void Another_device_signs_in_with_an_account_and_its_token_is_good_for_no_other()
    {
        var (phone, laptop) = (Start("phone", []), Start("laptop", []));
        Assert.True(((IServices)phone).IsGuest());
        Assert.True(phone.SignUp("Paige"));
        Assert.True(laptop.SignUp("Frank"));
        laptop.SignIn(Assert.Single(laptop.Accounts, account => account.Name == "Paige"));
        NextFrame();
        var (one, other) = ((IServices)phone, (IServices)laptop);
        Assert.Equal((false, one.GetUserId(), one.GetGameAuthToken(), "Paige"), (other.IsGuest(), other.GetUserId(), other.GetGameAuthToken(), other.GetUsername()));
        Assert.Equal(3, _heard.Count(name => name.EndsWith("GAME_AUTH_TOKEN_CHANGED", StringComparison.Ordinal)));

        var office = new PublisherAccounts(() => _accounts, _ => false, () => null);
        var frank = office.All.First(account => account.Name == "Frank").Id;
        Assert.Equal((true, false, false, false), (office.IsToken(one.GetUserId(), one.GetGameAuthToken()), office.IsToken(frank, one.GetGameAuthToken()),
            office.IsToken(5, one.GetGameAuthToken()), office.IsToken(frank, null)));
    }

    [Fact]
    public void Who_plays_is_known_at_the_next_start_unless_the_account_is_gone()
    {
        var device = new Dictionary<string, string>();
        Start("phone", device).SignUp("Paige");
        Assert.Equal("Paige", Start("phone", device).Account?.Name);
        _accounts = null;
        Assert.Null(Start("phone", device).Account);
    }

    [Fact]
    public void A_new_name_is_told_once_when_the_window_closes_and_one_that_cant_be_kept_is_refused()
    {
        var publisher = Start("phone", []);
        publisher.SignUp("Paige");
        ((IMobile)publisher).OpenMarravistaWindow();
        ((IMobile)publisher).OpenMarravistaWindow();
        NextFrame();
        _heard.Clear();
        Assert.True(publisher.Rename("Frank") && publisher.Rename("Justin"));
        _accounts = "full";
        Assert.False(publisher.Rename("Bea"));
        NextFrame();
        Assert.Equal(["USER_CHANGED", "USER_CHANGED"], Heard());
        _closeWindow();
        NextFrame();
        Assert.Equal(["USER_CHANGED", "USER_CHANGED", "GAME_AUTH_TOKEN_CHANGED", "CLOSED_MARRAVISTA"], Heard());
        Assert.Equal("Justin", ((IServices)publisher).GetUsername());
    }

    [Fact]
    public void Values_from_afar_come_from_a_file_and_news_of_them_on_the_next_return()
    {
        _values = """{ "shop": { "button": "blue", "discount": 20 } }""";
        var publisher = Start("phone", []);
        var analytics = publisher.Analytics;
        Assert.Equal(("blue", 20, "red", 3), (analytics.GetResourceAsString("shop", "button", "red"), analytics.GetResourceAsInt("shop", "discount", 3),
            analytics.GetResourceAsString("shop", "hat", "red"), analytics.GetResourceAsInt("shop", "button", 3)));
        _heard.Clear();
        publisher.OnResume();
        _values = "{ \"shop\": ";
        publisher.OnResume();
        Assert.Equal("blue", analytics.GetResourceAsString("shop", "button", "red"));
        _values = "{}";
        publisher.OnResume();
        NextFrame();
        Assert.Equal(["SWRVE_RESOURCES_UPDATED"], Heard());
        Assert.Equal("red", analytics.GetResourceAsString("shop", "button", "red"));
    }

    [Fact]
    public void Services_start_once_until_they_are_ended()
    {
        var (first, second) = (Make("phone", []), Make("laptop", []));
        using var api = MarravistaAPI.Initialize(1, "", (_, _) => { }, first);
        Assert.Same(api, MarravistaAPI.Initialize(1, "", (_, _) => { }, second));
        NextFrame();
        Assert.Equal((true, false), (first.IsReady, second.IsReady));
    }

    private string[] Heard() => [.. _heard.Select(name => name["MAVI_API_EVENT_".Length..])];

    private LocalPublisher Start(string name, Dictionary<string, string> device)
    {
        var publisher = Make(name, device);
        publisher.Start(1, "", "{}", (happened, _) => _heard.Add(happened));
        NextFrame();
        return publisher;
    }

    private LocalPublisher Make(string name, Dictionary<string, string> device)
    {
        var accounts = new PublisherAccounts(() => _accounts == "full" ? null : _accounts, text =>
        {
            if (_accounts == "full")
                return false;
            _accounts = text;
            return true;
        }, () => null);
        var analytics = new LocalAnalytics(new EventLog(LogPath + name, 1000), () => _values, () => DateTime.UnixEpoch);
        return new LocalPublisher(accounts, analytics, key => device.GetValueOrDefault(key, ""), (key, value) => device[key] = value,
            (_, closed) => _closeWindow = closed, _later.Enqueue);
    }

    private void NextFrame()
    {
        for (var left = _later.Count; left > 0; left--)
            _later.Dequeue()();
    }
}
