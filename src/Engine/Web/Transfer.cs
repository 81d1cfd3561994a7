using System.Net;

namespace Bandwagon.Engine;

/// <summary>Sends one message and copies the answer.</summary>
internal static class Transfer
{
    private static HttpClient s_client = NewClient(new SocketsHttpHandler { PooledConnectionLifetime = TimeSpan.FromMinutes(5) });

    public static void Use(HttpMessageHandler handler) => s_client = NewClient(handler);

    /// <summary>Gives up after so many seconds without a byte, and when there come more bytes than there should be.</summary>
    public static async Task<HttpResponseMessage> Run(
        HttpRequestMessage message, float timeout, Stream target, Action<float> progress, CancellationToken stop, long mostBytes = long.MaxValue)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        patience.CancelAfter(TimeSpan.FromSeconds(timeout));
        var response = await Send(message, patience.Token);
        var length = response.Content.Headers.ContentLength ?? 0;
        await using var source = await response.Content.ReadAsStreamAsync(patience.Token);
        var buffer = new byte[64 * 1024];
        var copied = 0L;
        int read;
        while ((read = await source.ReadAsync(buffer, patience.Token)) > 0)
        {
            patience.CancelAfter(TimeSpan.FromSeconds(timeout));
            copied += read;
            if (copied > mostBytes)
                throw new InvalidDataException($"{message.RequestUri} is larger than it should be.");
            await target.WriteAsync(buffer.AsMemory(0, read), patience.Token);
            if (length > 0)
                progress(Math.Min(1, (float)copied / length));
        }
        return response;
    }

    public static string ErrorOf(HttpResponseMessage response) =>
        response.IsSuccessStatusCode ? "" : $"{(int)response.StatusCode} {response.ReasonPhrase}".TrimEnd();

    /// <summary>A path on this computer is an address like any other.</summary>
    private static Task<HttpResponseMessage> Send(HttpRequestMessage message, CancellationToken stop)
    {
        if (message.RequestUri is not { IsAbsoluteUri: true, IsFile: true } file)
            return s_client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, stop);
        return Task.FromResult(File.Exists(file.LocalPath)
            ? new HttpResponseMessage { Content = new StreamContent(File.OpenRead(file.LocalPath)) }
            : new HttpResponseMessage(HttpStatusCode.NotFound));
    }

    private static HttpClient NewClient(HttpMessageHandler handler) => new(handler) { Timeout = Timeout.InfiniteTimeSpan };
}
