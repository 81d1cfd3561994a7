using System.Globalization;

namespace Quillfen;

/// <summary>A box for some days of the year. It may come again with something else in it, so each time it tells of itself anew.</summary>
public sealed class NewGearGroupGridItemFixedDate : NewGearGroupGridItem
{
    protected override string infoKey =>
        $"{base.infoKey}_{DateTimeOffset.FromUnixTimeSeconds(config.GetStartTimeStamp()).ToString("MM/dd/yyyy", CultureInfo.InvariantCulture)}";
}
