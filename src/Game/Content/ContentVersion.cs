using System.Globalization;

namespace Quillfen;

/// <summary>The platforms for which content is published; their names stand in its addresses.</summary>
public enum BuildPlatform
{
    Standalones = 0,
    IOS = 1,
    Android = 2,
    WP8 = 3,
    WebGL = 4,
}

/// <summary>
/// One version of the downloadable content. It is named by its time, such as "spring_20270301T120000Z", and lies in a folder or on a server:
/// <code>ADDRESS/spring_20270301T120000Z/Android/Android.bundle   lists the bundles beside it, each a file of its name</code>
/// </summary>
public sealed class ContentVersion
{
    public const string BUNDLE_EXTENSION = ".bundle";
    const string ISO8601BasicDateTimeFormat = "yyyyMMdd'T'HHmmss'Z'";

    public required string name { get; init; }

    /// <summary>Where its bundles lie.</summary>
    public required string rootUrl { get; init; }

    /// <summary>Where their list lies.</summary>
    public required string manifestUrl { get; init; }

    /// <summary>Its time, in Unix seconds.</summary>
    public required int manifestVersion { get; init; }

    /// <summary>Null until it is there.</summary>
    public BundleManifest? manifest { get; private set; }

    public Hash128 cacheVersion => Hash128.Parse(manifestVersion.ToString(CultureInfo.InvariantCulture));

    /// <summary>Null for what is no name of a version.</summary>
    public static ContentVersion? Find(string name, string address, BuildPlatform platform)
    {
        if (!IsPlainName(name) || !DateTime.TryParseExact(name.Split('_')[^1], ISO8601BasicDateTimeFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time))
            return null;
        var root = $"{address}/{name}/{platform}";
        return new()
        {
            name = name,
            rootUrl = root,
            manifestUrl = $"{root}/{platform}{BUNDLE_EXTENSION}",
            manifestVersion = unchecked((int)(long)(time - DateTime.UnixEpoch).TotalSeconds),
        };
    }

    public static string MakeName(DateTime utc) => utc.ToString(ISO8601BasicDateTimeFormat, CultureInfo.InvariantCulture);

    /// <summary>Names come over the network and become a part of addresses, so nothing in them may lead elsewhere.</summary>
    public static bool IsPlainName(string name) => name.Length is > 0 and <= 100 && name[0] != '.' && name.All(c => char.IsAsciiLetterOrDigit(c) || c is '.' or '_' or '-');

    /// <summary>Takes the list out of its bundle. False if there is none that can be trusted.</summary>
    public bool TakeManifest(AssetBundle? bundle)
    {
        manifest = bundle == null ? null : BundleManifest.Find(bundle);
        bundle?.Unload();
        if (manifest?.Bundles.FirstOrDefault(name => !IsPlainName(name)) is { } wrong)
        {
            Log.Error($"Content version {name} lists a bundle with a name that can't be: {wrong}");
            manifest = null;
        }
        return manifest != null;
    }
}
