using System.Collections;
using System.Net.Http.Headers;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Bandwagon.Platform;

/// <summary>
/// A backend that others run. Each call is a POST of its fields as JSON, with the ticket in a header; the answer is <c>{ code, status, data }</c>, or
/// <c>{ code, status, error, errorCode, errorMessage }</c>.
/// </summary>
public sealed class HostedCloud : ICloud, IDisposable
{
    /// <summary>A player's records are far smaller.</summary>
    private const int LongestAnswer = 64 << 20;

    private static readonly JsonSerializerOptions s_json = new()
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LeaveOutNulls } },
    };

    private readonly HttpClient _http;

    /// <param name="address">Where it is, such as "https://example.org".</param>
    /// <param name="patience">So many seconds it has for a whole answer.</param>
    public HostedCloud(string address, double patience)
    {
        if (!Uri.TryCreate(address.TrimEnd('/') + "/", UriKind.Absolute, out var place) || place.Scheme != Uri.UriSchemeHttps && place.Scheme != Uri.UriSchemeHttp)
            throw new ArgumentException($"\"{address}\" is no address of a backend, such as \"https://example.org\".");
        // It answers by itself and sends nobody elsewhere, for the ticket would go along.
        _http = new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false, PooledConnectionLifetime = TimeSpan.FromMinutes(5) })
        {
            BaseAddress = place,
            Timeout = TimeSpan.FromSeconds(patience),
            MaxResponseContentBufferSize = LongestAnswer,
        };
    }

    public TAnswer Answer<TAnswer>(CloudRequest<TAnswer> request, string ticket) where TAnswer : class
    {
        using var message = new HttpRequestMessage(HttpMethod.Post, $"Client/{request}")
        {
            Content = new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(request, request.GetType(), s_json)),
        };
        message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        if (ticket != "")
            message.Headers.Add("X-Authorization", ticket);
        try
        {
            using var response = _http.Send(message);
            return Read<TAnswer>(response);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException)
        {
            throw new CloudException(CloudErrorCode.ConnectionError, e is OperationCanceledException ? "The backend took too long." : e.Message);
        }
    }

    public void Dispose() => _http.Dispose();

    private static TAnswer Read<TAnswer>(HttpResponseMessage response) where TAnswer : class
    {
        try
        {
            var reply = JsonSerializer.Deserialize<Reply<TAnswer>>(response.Content.ReadAsStream(), s_json);
            if (response.IsSuccessStatusCode && reply?.Data is { } answer)
                return answer;
            if (reply?.Code == 200 && new EmptyResult() is TAnswer nothing)
                return nothing;
            if (reply?.ErrorCode > 0)
            {
                throw new CloudException(new CloudError
                {
                    Error = (CloudErrorCode)reply.ErrorCode,
                    ErrorName = reply.Error ?? "",
                    ErrorMessage = reply.ErrorMessage ?? "",
                    HttpCode = reply.Code,
                    HttpStatus = reply.Status ?? "",
                });
            }
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            // What stands between the game and the backend, such as the page of a hotel's network, answers in its own way.
        }
        throw new CloudException(new CloudError
        {
            Error = CloudErrorCode.ConnectionError,
            ErrorMessage = "That was no answer of the backend.",
            HttpCode = (int)response.StatusCode,
            HttpStatus = response.ReasonPhrase ?? "",
        });
    }

    /// <summary>A null in an answer is as if it weren't there, be it a field, a row of a board or a record: nobody who asks expects one.</summary>
    private static void LeaveOutNulls(JsonTypeInfo type)
    {
        foreach (var field in type.Properties)
        {
            if (field.Set is not { } set || field.PropertyType.IsValueType)
                continue;
            field.Set = (answer, value) =>
            {
                if (value is IDictionary map)
                {
                    foreach (var key in map.Keys.Cast<object>().Where(key => map[key] is null).ToArray())
                        map.Remove(key);
                }
                else if (value is IList { IsFixedSize: false } list)
                {
                    for (var i = list.Count - 1; i >= 0; i--)
                    {
                        if (list[i] is null)
                            list.RemoveAt(i);
                    }
                }
                if (value is not null)
                    set(answer, value);
            };
        }
    }

    private sealed class Reply<TAnswer>
    {
        [JsonPropertyName("code")]
        public int Code { get; init; }

        [JsonPropertyName("status")]
        public string? Status { get; init; }

        [JsonPropertyName("data")]
        public TAnswer? Data { get; init; }

        [JsonPropertyName("error")]
        public string? Error { get; init; }

        [JsonPropertyName("errorCode")]
        public int ErrorCode { get; init; }

        [JsonPropertyName("errorMessage")]
        public string? ErrorMessage { get; init; }
    }
}
