using System.Globalization;

namespace Quillfen;

/// <summary>A box for some days. It may come again with something else in it, so each time it tells of itself anew, unless it comes every year.</summary>
public sealed class NewGearGroupGridItemFixedDate : NewGearGroupGridItem
{
    protected override string infoKey => config.isYearly ? base.infoKey :
        $"{base.infoKey}_{DateTimeOffset.FromUnixTimeSeconds(config.GetStartTimeStamp()).ToString("MM/dd/yyyy", CultureInfo.InvariantCulture)}";
}
