namespace Quillfen;

/// <summary>The page of amounts: it starts the countdowns.</summary>
public sealed class GalleryAmounts : Component
{
    Countdown sale = null!;
    Countdown offer = null!;
    Countdown spell = null!;

    protected override void OnCreate()
    {
        var now = TimeManager.instance.serverTime;
        sale.end = now + 42_120;
        offer.end = now + 3_605;
        spell.end = now + 65;
    }
}
