using System.Collections.Concurrent;
using Bandwagon.Platform;
using Bandwagon.Platform.Tests;

namespace Quillfen.Tests;

/// <summary>The two ways to a backend.</summary>
public enum Road
{
    /// <summary>It lives in the game.</summary>
    Embedded,

    /// <summary>It is asked over the network.</summary>
    Hosted,
}

/// <summary>Leads the games of a test to their backend, with the trouble on the way that the test asks for.</summary>
public sealed class CloudRoad : ICloud, IDisposable
{
    readonly ConcurrentDictionary<string, ConcurrentQueue<Trouble>> m_troubles = [];
    readonly List<IDisposable> m_open = [];
    readonly Road m_road;
    ICloud m_cloud = null!;

    public CloudRoad(Road road)
    {
        m_road = road;
        PlayFabManager.reachCloud = Reach;
    }

    /// <summary>The calls that were answered or should have been, in their order.</summary>
    public ConcurrentQueue<string> Calls { get; } = [];

    /// <summary>Answers that take the place of the backend's, by call.</summary>
    public Dictionary<string, Func<object, object>> Answers { get; } = [];

    /// <summary>What happens to the next questions of a kind, one after the other.</summary>
    public void Expect(string call, params Trouble[] troubles) => m_troubles[call] = new(troubles);

    public TAnswer Answer<TAnswer>(CloudRequest<TAnswer> request, string ticket) where TAnswer : class
    {
        Calls.Enqueue(request.ToString());
        var trouble = m_troubles.TryGetValue(request.ToString(), out var troubles) && troubles.TryDequeue(out var next) ? next : Trouble.None;
        if (m_road == Road.Hosted)
        {
            m_open.OfType<CloudServer>().Last().Expect(request.ToString(), trouble);
            return m_cloud.Answer(request, ticket);
        }
        if (trouble is Trouble.CutOff or Trouble.Twice)
            m_cloud.Answer(request, ticket);
        return trouble switch
        {
            Trouble.None when Answers.TryGetValue(request.ToString(), out var change) => (TAnswer)change(m_cloud.Answer(request, ticket)),
            Trouble.None or Trouble.Twice => m_cloud.Answer(request, ticket),
            Trouble.ExpiredTicket => throw new CloudException(CloudErrorCode.ExpiredAuthToken, "Too old"),
            _ => throw new CloudException(CloudErrorCode.ConnectionError, $"{trouble}"),
        };
    }

    public void Dispose()
    {
        PlayFabManager.reachCloud = cloud => cloud;
        m_open.ForEach(thing => thing.Dispose());
    }

    ICloud Reach(ICloud cloud)
    {
        m_cloud = cloud;
        if (m_road == Road.Hosted)
        {
            var server = new CloudServer(cloud);
            var hosted = new HostedCloud(server.Address, 60);
            m_open.AddRange([hosted, server]);
            m_cloud = hosted;
        }
        return this;
    }
}
