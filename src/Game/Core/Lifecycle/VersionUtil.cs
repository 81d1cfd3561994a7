using System.Globalization;

namespace Quillfen;

public static class VersionUtil
{
    /// <summary>Compares dotted versions number by number, as far as the required one goes. Without either there is nothing to require.</summary>
    /// <exception cref="FormatException">A part is no number.</exception>
    public static bool MeetsOrExceedsVersion(string? requiredVersion, string? actualVersion)
    {
        if (string.IsNullOrEmpty(requiredVersion) || string.IsNullOrEmpty(actualVersion))
            return true;
        var actualParts = actualVersion.Split('.');
        foreach (var (i, part) in requiredVersion.Split('.').Index())
        {
            var required = int.Parse(part, CultureInfo.InvariantCulture);
            var actual = i < actualParts.Length ? int.Parse(actualParts[i], CultureInfo.InvariantCulture) : 0;
            if (actual != required)
                return actual > required;
        }
        return true;
    }
}
