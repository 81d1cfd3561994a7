using System.Collections.Concurrent;
using System.Net;
using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>What may be wrong with a file that a server gives.</summary>
public enum Fault
{
    Missing,

    /// <summary>It comes, but in its own time.</summary>
    Slow,

    /// <summary>The connection breaks in the middle.</summary>
    CutOff,
    TooShort,
    Endless,

    /// <summary>Somebody has changed something on the way.</summary>
    Tampered,
}

/// <summary>Serves a folder of published content at http://content, with the faults that a test asks for.</summary>
sealed class ContentServer(string folder) : HttpMessageHandler
{
    readonly ConcurrentQueue<(string File, Fault Fault)> m_faults = [];

    /// <summary>Names of the files that were asked for.</summary>
    public ConcurrentQueue<string> Asked { get; } = [];

    /// <summary>The next so many times that a file is asked for.</summary>
    public void Expect(string file, Fault fault, int times)
    {
        m_faults.Clear();
        for (var i = 0; i < times; i++)
            m_faults.Enqueue((file, fault));
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        var path = folder + request.RequestUri!.AbsolutePath;
        Asked.Enqueue(Path.GetFileName(path));
        Fault? fault = m_faults.TryPeek(out var next) && next.File == Path.GetFileName(path) && m_faults.TryDequeue(out next) ? next.Fault : null;
        if (fault == Fault.Missing || !File.Exists(path))
            return new(HttpStatusCode.NotFound);
        var content = await File.ReadAllBytesAsync(path, stop);
        if (fault == Fault.Slow)
            await Task.Delay(300, stop);
        if (fault == Fault.Tampered)
            content[content.Length / 2] ^= 1;
        return new()
        {
            Content = fault switch
            {
                Fault.CutOff => new StreamContent(new OddStream(content[..^10], () => throw new IOException("The connection broke."))),
                Fault.TooShort => new ByteArrayContent(content[..^10]),
                Fault.Endless => new StreamContent(new OddStream(content, () => 1)),
                _ => new ByteArrayContent(content),
            },
        };
    }

    /// <summary>After its content something else follows.</summary>
    sealed class OddStream(byte[] content, Func<int> goOn) : MemoryStream(content)
    {
        public override bool CanSeek => false;

        public override int Read(Span<byte> buffer) => base.Read(buffer) is > 0 and var read ? read : goOn();

        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken stop = default) => new(Read(buffer.Span));
    }
}
