/*
 * Checks that CloudClient copes with answers in any order and with a session that ended meanwhile.
 * The client hands its work to _asked instead of running it, so a question stays open until the
 * test calls Answer.
 */
using Xunit;

namespace Bandwagon.Platform.Tests;

/// <summary>Questions whose answers come when the test says so.</summary>
public sealed class CloudClientTests
{
    private readonly List<Func<Action>> _asked = [];
    private readonly List<string> _heard = [];
    private readonly CloudClient _client;

    public CloudClientTests() => _client = new CloudClient(new LocalCloud(new MemoryFiles(), new LocalCloudSettings()), _asked.Add);

    [Fact]
    public void Answers_come_in_any_order_and_those_of_an_old_session_leave_the_new_one_alone()
    {
        _client.Ask(new LoginWithCustomID("", "phone", true), login => _heard.Add("in"), error => _heard.Add("failed"));
        Assert.Empty(_heard);
        Answer(0);
        Assert.True(_client.IsLoggedIn);

        Rename("Ann");
        Rename("Gus");
        Answer(1);
        Answer(0);
        Assert.Equal(["in", "Gus", "Ann"], _heard);

        _client.Ask(new LoginWithCustomID("", "phone", true), login => _heard.Add("in"), error => _heard.Add("too late"));
        _client.LogOut();
        // The login itself was asked before LogOut, so its answer counts as a failure and opens no
        // session.
        Answer(0);
        Assert.Equal("too late", _heard[^1]);
        Assert.False(_client.IsLoggedIn);
        Rename("Eve");
        Answer(0);
        Assert.Equal("InvalidTicket", _heard[^1]);
    }

    private void Rename(string name) => _client.Ask(new UpdateUserTitleDisplayName(name), answer => _heard.Add(answer.DisplayName), error => _heard.Add(error.ErrorName));

    private void Answer(int question)
    {
        var work = _asked[question];
        // Later questions move up by one: after Answer(1), Ann's is still at 0.
        _asked.RemoveAt(question);
        // The first call does the work, the second delivers its result to the callbacks.
        work()();
    }
}
