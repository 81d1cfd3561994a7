namespace Bandwagon.Engine;

/// <summary>A bundle on its way from a server or out of the <see cref="DownloadCache"/>.</summary>
public sealed class Download : WebOperation
{
    internal const string Unfinished = ".part";

    private const float Patience = 30;

    private static int s_running;

    /// <summary>With a hash, only the content that has it is let in.</summary>
    internal Download(string url, string file, bool lowPriority, Hash128? hash = null, long size = long.MaxValue) => Start(async stop =>
    {
        var error = "";
        var bundle = File.Exists(file) && Has(file, hash) ? AssetBundle.Open(file) : null;
        if (bundle is null)
        {
            while (lowPriority && Volatile.Read(ref s_running) > 0)
                await Task.Delay(50, stop);
            error = await Fetch(url, file, hash, size, stop);
            bundle = error == "" ? AssetBundle.Open(file) : null;
        }
        if (bundle is null && error == "")
        {
            File.Delete(file);
            error = $"{url} is no bundle.";
        }
        return () =>
        {
            Bundle = bundle;
            Fail(error);
        };
    });

    /// <summary>Null before the end and after an error. Whoever takes it unloads it.</summary>
    public AssetBundle? Bundle { get; private set; }

    private static bool Has(string file, Hash128? hash)
    {
        if (hash is null)
            return true;
        using var content = File.OpenRead(file);
        return Hash128.Of(content) == hash;
    }

    private async Task<string> Fetch(string url, string file, Hash128? hash, long size, CancellationToken stop)
    {
        var part = $"{file}.{Guid.NewGuid():N}{Unfinished}";
        Interlocked.Increment(ref s_running);
        try
        {
            string error;
            await using (var target = new FileStream(part, FileMode.CreateNew))
            {
                using var message = new HttpRequestMessage(HttpMethod.Get, new Uri(url));
                using var response = await Transfer.Run(message, Patience, target, Report, stop, size);
                error = Transfer.ErrorOf(response);
                target.Flush(true);
            }
            if (error == "" && !Has(part, hash))
                error = $"{url} isn't what it should be.";
            if (error == "")
                HeldFile.Try(() => File.Move(part, file, true), HeldFile.Deadline);
            return error;
        }
        finally
        {
            Interlocked.Decrement(ref s_running);
            File.Delete(part);
        }
    }
}
