/*
 * Runs WebRequest and DownloadCache against an HttpMessageHandler inside the process, so that no
 * network is needed. The constructor hands that Server to WebRequest, and words in the address
 * choose how it behaves: silent, bundle, cut or missing; otherwise it echoes what it was sent. A
 * request ends only while the world advances, so the tests start one and then call Finish or
 * Frame. The cache works in a temporary folder that Dispose deletes.
 */
using System.Net;
using System.Text;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class WebTests : IDisposable
{
    private readonly World _world = new();
    private readonly Server _server = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("downloads").FullName;

    public WebTests() => WebRequest.UseHandler(_server);

    public void Dispose()
    {
        // The handler is set for WebRequest as a whole and would outlast this test, so an ordinary
        // one takes its place.
        WebRequest.UseHandler(new SocketsHttpHandler());
        _world.Dispose();
        Directory.Delete(_folder, true);
    }

    /// <summary>
    /// The echo is method, address, content type and body. A GET has no content, so its last two
    /// are empty and two spaces remain. In the form the space becomes +, é its two UTF-8 bytes and
    /// &amp; becomes %26. A 404 still hands back its text beside the error.
    /// </summary>
    [Theory]
    [InlineData("GET", "GET http://x/a  ", 200, "")]
    [InlineData("FORM", "POST http://x/a application/x-www-form-urlencoded a+b=%C3%A9%26", 200, "")]
    [InlineData("MISSING", "GET http://x/missing  ", 404, "404 Not Found")]
    public void A_request_sends_what_it_was_given_and_hands_back_the_answer(string kind, string sent, int status, string error)
    {
        var request = kind switch
        {
            "FORM" => WebRequest.PostForm("http://x/a", [new("a b", "é&")]),
            _ => WebRequest.Get(kind == "GET" ? "http://x/a" : "http://x/missing"),
        };
        Finish(request);

        Assert.Equal((sent, status, error), (request.Text, request.Status, request.Error));
    }

    [Fact]
    public void It_ends_on_the_main_thread_in_a_later_frame_also_when_it_fails_at_once()
    {
        var thread = 0;
        var request = WebRequest.Get("no address");
        request.OnDone(() => thread = Environment.CurrentManagedThreadId);
        // Long enough for the failure to happen, yet IsDone stays false because no frame has run.
        Thread.Sleep(100);
        Assert.False(request.IsDone);

        Finish(request);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
        Assert.NotEqual("", request.Error);
    }

    [Fact]
    public void It_gives_up_on_a_silent_server_and_never_ends_once_disposed()
    {
        // Its limit is shorter than that of the second request, so its time has run out as well
        // when that one ends. Being disposed, it still doesn't report an end.
        var disposed = WebRequest.Get("http://x/silent", 0.05f);
        disposed.Dispose();
        var request = WebRequest.Get("http://x/silent", 0.1f);
        Finish(request);
        Assert.Equal("The request timed out.", request.Error);
        Assert.False(disposed.IsDone);
    }

    [Fact]
    public void A_step_can_wait_for_it()
    {
        var runner = new SceneObject("runner").AddComponent<Runner>();
        var text = "";
        var step = runner.StartStep(Ask());
        // At most 200 frames, so that a step which never ends fails the comparison below instead
        // of hanging.
        for (var i = 0; i < 200 && !step.IsDone; i++)
            Frame();
        Assert.Equal("GET http://x/a  ", text);

        IEnumerator<Wait> Ask()
        {
            var request = WebRequest.Get("http://x/a");
            yield return request;
            text = request.Text;
        }
    }

    [Fact]
    public void The_cache_keeps_a_bundle_by_address_and_version()
    {
        var cache = new DownloadCache(_folder);
        // Slashes, dots and a question mark make this unfit as a file name, yet it has to end up
        // as a single entry directly in the folder.
        const string Url = "http://x/../bundle?a=b/c";

        var first = cache.Request(Url, new Hash128(1));
        // The cache has a bundle only once its download is finished, not from the moment it is
        // asked for.
        Assert.False(cache.Has(Url, new Hash128(1)));
        Finish(first);
        Assert.Equal(("", 1f, "hello"), (first.Error, first.Progress, first.Bundle!.Load("a")!.Text));
        Assert.Equal((true, false), (cache.Has(Url, new Hash128(1)), cache.Has(Url, new Hash128(2))));

        // A second cache on the same folder shares no memory with the first, so the bundle has to
        // come from disk. The server's count staying at 1 proves it.
        var again = new DownloadCache(_folder).Request(Url, new Hash128(1));
        Finish(again);
        Assert.Equal(("hello", 1), (again.Bundle!.Load("a")!.Text, _server.Requests));
        Assert.Single(Directory.GetFileSystemEntries(_folder));
        first.Bundle.Unload();
        again.Bundle.Unload();
    }

    /// <summary>
    /// Address x/a answers with status 200, but its echo is no bundle. For the broken connection
    /// the wording is left open: null compares the error with itself, and the next line demands
    /// that there is one.
    /// </summary>
    [Theory]
    [InlineData("http://x/missing", "404 Not Found")]
    [InlineData("http://x/a", "http://x/a is no bundle.")]
    [InlineData("http://x/cut", null)]
    public void A_failed_download_leaves_nothing_in_the_cache(string url, string? error)
    {
        var cache = new DownloadCache(_folder);
        var download = cache.Request(url, default);
        Finish(download);
        Assert.Equal(error ?? download.Error, download.Error);
        Assert.NotEqual("", download.Error);
        Assert.Null(download.Bundle);
        Assert.Empty(Directory.GetFileSystemEntries(_folder));
    }

    [Fact]
    public void A_damaged_file_in_the_cache_is_downloaded_anew()
    {
        var cache = new DownloadCache(_folder);
        var first = cache.Request("http://x/bundle", default);
        Finish(first);
        first.Bundle!.Unload();
        // Same name, other content: the cache has to notice this while loading, drop the file and
        // ask the server again.
        File.WriteAllText(Assert.Single(Directory.GetFiles(_folder)), "damaged");

        var again = cache.Request("http://x/bundle", default);
        Finish(again);
        Assert.Equal("hello", again.Bundle!.Load("a")!.Text);
        again.Bundle.Unload();
    }

    /// <summary>
    /// Runs frames until the operation ends. After 500 frames, at least five seconds, it gives up
    /// and the test fails.
    /// </summary>
    private void Finish(WebOperation operation)
    {
        for (var i = 0; i < 500 && !operation.IsDone; i++)
            Frame();
        Assert.True(operation.IsDone);
    }

    private void Frame()
    {
        // The real pause lets the request's work on other threads get on. The world then advances
        // by the same hundredth of a second, which keeps both clocks about level.
        Thread.Sleep(10);
        _world.Advance(0.01);
    }

    private sealed class Runner : Component;

    /// <summary>Answers with what it was asked, or in the way the address says.</summary>
    private sealed class Server : HttpMessageHandler
    {
        public int Requests { get; private set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            Requests++;
            // OriginalString is the address as it was written; other forms of a Uri would resolve
            // the ".." in it.
            var url = request.RequestUri!.OriginalString;
            // Waits until the request is cancelled; the delay then throws, so no answer is ever
            // made.
            if (url.Contains("silent"))
                await Task.Delay(Timeout.Infinite, stop);
            if (url.Contains("bundle"))
                return new HttpResponseMessage { Content = new ByteArrayContent(AssetBundle.Pack([new("a.txt", "hello"u8.ToArray())])) };
            if (url.Contains("cut"))
                return new HttpResponseMessage { Content = new StreamContent(new CutStream()) };
            var body = request.Content is null ? "" : await request.Content.ReadAsStringAsync(stop);
            return new HttpResponseMessage(url.Contains("missing") ? HttpStatusCode.NotFound : HttpStatusCode.OK)
            {
                Content = new StringContent($"{request.Method} {url} {request.Content?.Headers.ContentType?.MediaType} {body}", Encoding.UTF8),
            };
        }
    }

    /// <summary>
    /// Lets the answer begin with status 200 and breaks at the first read of the body, whether that
    /// is synchronous or not.
    /// </summary>
    private sealed class CutStream : MemoryStream
    {
        public override int Read(Span<byte> buffer) => throw new IOException("The connection broke.");

        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken stop = default) => throw new IOException("The connection broke.");
    }
}
