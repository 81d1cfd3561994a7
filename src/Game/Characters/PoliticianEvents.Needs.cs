namespace Quillfen;

/// <summary>Through these others hear what happens to the politicians.</summary>
public static class PoliticianEvents
{
    public static readonly Callbacks<Politician> OnPoliticianUpgrade = new();
}
