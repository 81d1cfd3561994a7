using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Bandwagon.Platform;

namespace Bandwagon.Drive;

/// <summary>What may happen to a question on its way.</summary>
public enum Trouble
{
    None,

    /// <summary>The answer takes a while.</summary>
    Late,

    /// <summary>It never comes.</summary>
    Silent,
    Refused,

    /// <summary>All is done, but only half of the answer arrives.</summary>
    CutOff,

    /// <summary>The answer comes twice.</summary>
    Twice,

    /// <summary>Somebody else answers.</summary>
    Rubbish,
    ExpiredTicket,

    // What follows is for CloudRoad, which makes it in the game's own time.

    /// <summary>It reaches the backend some seconds later.</summary>
    SlowQuestion,

    /// <summary>What it asks for is done at once, but the game hears of it some seconds later.</summary>
    SlowAnswer,

    /// <summary>The player's records are left out.</summary>
    NoRecords,

    /// <summary>They come as they were when this device last read them.</summary>
    OldRecords,

    /// <summary>The campaign can't be read as one.</summary>
    SenselessRecord,
}

/// <summary>Serves a backend on this computer over HTTP, in the form of the hosted one, and makes the trouble that a test asks for.</summary>
public sealed class CloudServer : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly CancellationTokenSource _stop = new();
    private readonly ICloud _cloud;

    public CloudServer(ICloud cloud)
    {
        _cloud = cloud;
        _listener.Start();
        _ = Listen();
    }

    public string Address => $"http://{_listener.LocalEndpoint}";

    /// <summary>What happens to the next questions, by call; one after the other.</summary>
    public ConcurrentDictionary<string, ConcurrentQueue<Trouble>> Troubles { get; } = [];

    /// <summary>Changes what the backend answers, by call.</summary>
    public ConcurrentDictionary<string, Action<JsonNode>> Slips { get; } = [];

    public void Expect(string call, params Trouble[] troubles) => Troubles[call] = new ConcurrentQueue<Trouble>(troubles);

    public void Dispose()
    {
        _stop.Cancel();
        _listener.Dispose();
    }

    private async Task Listen()
    {
        while (!_stop.IsCancellationRequested)
        {
            var client = await _listener.AcceptTcpClientAsync(_stop.Token);
            _ = Task.Run(() => Serve(client));
        }
    }

    /// <summary>One connection, with one question after the other.</summary>
    private async Task Serve(TcpClient client)
    {
        using (client)
        {
            var stream = client.GetStream();
            while (await Read(stream) is var (call, ticket, body))
            {
                var trouble = Troubles.TryGetValue(call, out var troubles) && troubles.TryDequeue(out var next) ? next : Trouble.None;
                if (trouble == Trouble.Silent)
                    await Task.Delay(Timeout.Infinite, _stop.Token);
                if (trouble == Trouble.Late)
                    await Task.Delay(100);
                var answer = trouble switch
                {
                    Trouble.Refused => Write(503, "Service Unavailable",
                        """{"code":503,"status":"Service Unavailable","error":"ServiceUnavailable","errorCode":1123,"errorMessage":"Later"}"""),
                    Trouble.Rubbish => Write(200, "OK", "<html>Welcome to our hotel!</html>"),
                    Trouble.ExpiredTicket => WriteError(new CloudError { Error = CloudErrorCode.ExpiredAuthToken, ErrorMessage = "Too old" }),
                    _ => Answer(call, ticket, body),
                };
                if (trouble == Trouble.CutOff)
                {
                    await stream.WriteAsync(answer.AsMemory(0, answer.Length / 2));
                    return;
                }
                if (trouble == Trouble.Twice)
                    answer = [.. answer, .. answer];
                await stream.WriteAsync(answer);
            }
        }
    }

    private static async Task<(string Call, string Ticket, byte[] Body)?> Read(Stream stream)
    {
        var head = new StringBuilder();
        var letter = new byte[1];
        while (!head.ToString().EndsWith("\r\n\r\n", StringComparison.Ordinal))
        {
            if (await stream.ReadAsync(letter) == 0)
                return null;
            head.Append((char)letter[0]);
        }
        var lines = head.ToString().Split("\r\n");
        string Header(string name) => lines.FirstOrDefault(line => line.StartsWith(name + ":", StringComparison.OrdinalIgnoreCase))?[(name.Length + 1)..].Trim() ?? "";
        var body = new byte[int.Parse(Header("Content-Length"))];
        await stream.ReadExactlyAsync(body);
        return lines[0].Split(' ') is ["POST", var path, _] && path.StartsWith("/Client/", StringComparison.Ordinal) && Header("Content-Type") == "application/json"
            ? (path["/Client/".Length..], Header("X-Authorization"), body)
            : throw new InvalidOperationException("That is no call: " + lines[0]);
    }

    private byte[] Answer(string call, string ticket, byte[] body)
    {
        var type = typeof(ICloud).Assembly.GetType("Bandwagon.Platform." + call)!;
        var request = JsonSerializer.Deserialize(body, type)!;
        try
        {
            var answer = ((dynamic)_cloud).Answer((dynamic)request, ticket);
            var data = JsonSerializer.SerializeToNode((object)answer)!;
            if (Slips.TryGetValue(call, out var slip))
                slip(data);
            return Write(200, "OK", new JsonObject { ["code"] = 200, ["status"] = "OK", ["data"] = data }.ToJsonString());
        }
        catch (CloudException e)
        {
            return WriteError(e.Error);
        }
    }

    private static byte[] WriteError(CloudError error) => Write(400, "Bad Request", new JsonObject
    {
        ["code"] = 400,
        ["status"] = "BadRequest",
        ["error"] = error.ErrorName,
        ["errorCode"] = (int)error.Error,
        ["errorMessage"] = error.ErrorMessage,
    }.ToJsonString());

    private static byte[] Write(int code, string status, string text)
    {
        var body = Encoding.UTF8.GetBytes(text);
        return [.. Encoding.ASCII.GetBytes($"HTTP/1.1 {code} {status}\r\nContent-Type: application/json\r\nContent-Length: {body.Length}\r\n\r\n"), .. body];
    }
}
