using System.Collections.Concurrent;
using Bandwagon.Engine;
using Bandwagon.Platform;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>The two ways to a backend.</summary>
public enum Road
{
    /// <summary>It lives in the game.</summary>
    Embedded,

    /// <summary>It is asked over the network.</summary>
    Hosted,
}

/// <summary>Leads the games to their backend, with the trouble on the way that a test or a story asks for.</summary>
public sealed class CloudRoad : ICloud, IDisposable
{
    /// <summary>Seconds of the game's time for which a slow question or answer is under way.</summary>
    private const int Delay = 7;

    /// <summary>What a damaged backend may have in the place of a campaign.</summary>
    public static readonly string?[] Senseless = ["null", "{}", "", "[]", "rubbish", """{ "counters": { "clic""", null, """{ "counters": null }"""];

    private readonly ConcurrentDictionary<string, ConcurrentQueue<Trouble>> _troubles = [];
    private readonly List<IDisposable> _open = [];
    private readonly Road _road;

    /// <summary>What is under way, and when it arrives.</summary>
    private readonly List<(DateTime Time, TaskCompletionSource Arrival)> _slow = [];

    /// <summary>The records of each account as they were last read here.</summary>
    private readonly ConcurrentDictionary<string, Dictionary<string, UserDataRecord>> _read = [];
    private readonly ConcurrentDictionary<string, string> _accounts = [];
    private ICloud _cloud = null!;
    private int _damages;

    public CloudRoad(Road road)
    {
        _road = road;
        PlayFabManager.reachCloud = Reach;
    }

    /// <summary>The calls that were answered or should have been, in their order.</summary>
    public ConcurrentQueue<string> Calls { get; } = [];

    /// <summary>Answers that take the place of the backend's, by call.</summary>
    public Dictionary<string, Func<object, object>> Answers { get; } = [];

    /// <summary>What happens to the next questions of a kind, one after the other.</summary>
    public void Expect(string call, params Trouble[] troubles) => _troubles[call] = new(troubles);

    /// <summary>From now on all goes well.</summary>
    public void Clear() => _troubles.Clear();

    public TAnswer Answer<TAnswer>(CloudRequest<TAnswer> request, string ticket) where TAnswer : class
    {
        Calls.Enqueue(request.ToString());
        var trouble = _troubles.TryGetValue(request.ToString(), out var troubles) && troubles.TryDequeue(out var next) ? next : Trouble.None;
        if (trouble == Trouble.SlowQuestion)
            Travel();
        var answer = Ask(request, ticket, trouble);
        if (trouble == Trouble.SlowAnswer)
            Travel();
        if (answer is LoginResult { PlayFabId: { } account } login)
            Spoil(login.InfoResultPayload?.UserData, _accounts[login.SessionTicket] = account, trouble);
        else if (answer is GetUserDataResult reading && _accounts.TryGetValue(ticket, out var reader))
            Spoil(reading.Data, reader, trouble);
        return answer;
    }

    /// <summary>Lets arrive what has been under way for long enough. To be called before each frame, if anything is to be slow.</summary>
    public void Deliver(bool isAll = false)
    {
        lock (_slow)
        {
            foreach (var way in _slow.Where(way => isAll || way.Time <= GameTime.UtcSource()).ToArray())
            {
                _slow.Remove(way);
                MainThread.SetAsleep(false);
                way.Arrival.SetResult();
            }
        }
    }

    public void Dispose()
    {
        PlayFabManager.reachCloud = cloud => cloud;
        Deliver(isAll: true);
        _open.ForEach(thing => thing.Dispose());
    }

    private TAnswer Ask<TAnswer>(CloudRequest<TAnswer> request, string ticket, Trouble trouble) where TAnswer : class
    {
        if (_road == Road.Hosted)
        {
            _open.OfType<CloudServer>().Last().Expect(request.ToString(), trouble);
            return _cloud.Answer(request, ticket);
        }
        if (trouble is Trouble.CutOff or Trouble.Twice)
            _cloud.Answer(request, ticket);
        return trouble switch
        {
            Trouble.None when Answers.TryGetValue(request.ToString(), out var change) => (TAnswer)change(_cloud.Answer(request, ticket)),
            Trouble.ExpiredTicket => throw new CloudException(CloudErrorCode.ExpiredAuthToken, "Too old"),
            Trouble.Late or Trouble.Silent or Trouble.Refused or Trouble.CutOff or Trouble.Rubbish =>
                throw new CloudException(CloudErrorCode.ConnectionError, $"{trouble}"),
            _ => _cloud.Answer(request, ticket),
        };
    }

    /// <summary>On a worker, for which nobody who plays faster than real time waits meanwhile.</summary>
    private void Travel()
    {
        var arrival = new TaskCompletionSource();
        lock (_slow)
        {
            _slow.Add((GameTime.UtcSource().AddSeconds(Delay), arrival));
            MainThread.SetAsleep(true);
        }
        arrival.Task.Wait();
    }

    private void Spoil(Dictionary<string, UserDataRecord>? records, string account, Trouble trouble)
    {
        if (records is null)
            return;
        var truth = new Dictionary<string, UserDataRecord>(records);
        if (trouble is Trouble.NoRecords or Trouble.OldRecords)
            records.Clear();
        if (trouble == Trouble.OldRecords && _read.TryGetValue(account, out var old))
            old.ToList().ForEach(record => records.Add(record.Key, record.Value));
        else if (trouble == Trouble.SenselessRecord && records.ContainsKey(SessionManager.USER))
            records[SessionManager.USER] = new UserDataRecord { Value = Senseless[_damages++ % Senseless.Length] };
        else
            _read[account] = truth;
    }

    private ICloud Reach(ICloud cloud)
    {
        _cloud = cloud;
        if (_road == Road.Hosted)
        {
            var server = new CloudServer(cloud);
            var hosted = new HostedCloud(server.Address, 60);
            _open.AddRange([hosted, server]);
            _cloud = hosted;
        }
        return this;
    }
}
