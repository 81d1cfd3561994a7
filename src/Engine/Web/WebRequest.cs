using System.Text;

namespace Bandwagon.Engine;

/// <summary>A question to a server: <c>var request = WebRequest.Get(url); yield return request; Use(request.Text);</c></summary>
public sealed class WebRequest : WebOperation
{
    private const float Patience = 20;

    private WebRequest(string url, HttpContent? content, float timeout) => Start(async stop =>
    {
        using var message = new HttpRequestMessage(content is null ? HttpMethod.Get : HttpMethod.Post, new Uri(url)) { Content = content };
        var answer = new MemoryStream();
        using var response = await Transfer.Run(message, timeout, answer, Report, stop);
        var (status, error, bytes) = ((int)response.StatusCode, Transfer.ErrorOf(response), answer.ToArray());
        return () =>
        {
            (Status, Bytes) = (status, bytes);
            Fail(error);
        };
    });

    /// <summary>The server's status code; 0 if none came.</summary>
    public int Status { get; private set; }

    public byte[] Bytes { get; private set; } = [];

    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>All requests and downloads go through this handler from now on: for stand-ins of a server inside the program.</summary>
    public static void UseHandler(HttpMessageHandler handler) => Transfer.Use(handler);

    public static WebRequest Get(string url, float timeout = Patience) => new(url, null, timeout);

    public static WebRequest PostForm(string url, IEnumerable<KeyValuePair<string, string>> fields, float timeout = Patience) =>
        new(url, new FormUrlEncodedContent(fields), timeout);
}
