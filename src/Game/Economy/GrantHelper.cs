namespace Quillfen;

/// <summary>Gifts for coming back.</summary>
public static class GrantHelper
{
    public static bool TryGrantUser() => false;
}
