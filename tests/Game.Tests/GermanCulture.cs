using System.Globalization;

namespace Quillfen.Tests;

/// <summary>How a German machine writes numbers and dates. Made by hand, for a system without the ICU library knows no cultures.</summary>
static class GermanCulture
{
    public static CultureInfo Make()
    {
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        (culture.NumberFormat.NumberDecimalSeparator, culture.NumberFormat.NumberGroupSeparator) = (",", ".");
        (culture.DateTimeFormat.DateSeparator, culture.DateTimeFormat.ShortDatePattern, culture.DateTimeFormat.ShortTimePattern) = (".", "dd.MM.yyyy", "HH:mm");
        return culture;
    }
}
