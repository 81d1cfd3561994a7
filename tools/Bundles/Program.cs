namespace Bandwagon.Bundles;

public static class Program
{
    private const string Usage = """
        Publishes content that the game downloads.

          dotnet run --project tools/Bundles -- FILES TARGET

          FILES    a folder with one folder for each bundle; in that, files lie as under assets/:
                   FILES/default_data/data/config/game_news.json, FILES/default_data/texts/news.csv, FILES/art/sprites/flag.svg
                   New players wait for the bundles with "data" in their name; the others come with their second start.
          TARGET   the folder that the game or a web server reads. It gets a new version; older ones stay.

        The game looks there if its assets/data/config/environment.json has
          "EnableAssetBundles": true, "downloadUrls": { "Android": "/path/to/TARGET" }   or an address that begins with https://
        """;

    public static int Main(string[] args)
    {
        if (args.Length != 2)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        try
        {
            Console.WriteLine($"Published {ContentPublisher.Publish(args[0], args[1], DateTime.UtcNow)}");
            return 0;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }
}
