/*
 * Answers true whatever prerequisites it is given, so ResourceItemConfig.IsActive is true as well.
 */
namespace Quillfen;

public static partial class PrerequisiteHelper
{
    public static bool CheckPrerequisites(List<Parameters>? prereqs, List<string>? optionalTypes = null) => true;
}
