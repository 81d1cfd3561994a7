namespace Quillfen;

/// <summary>What every event of analytics tells of the player.</summary>
public static partial class MarravistaCommonPropsHelper
{
    public static void RefreshCommonPropsInPlayerPrefs()
    {
    }
}
