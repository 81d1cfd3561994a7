/*
 * Gives every price button of the page one fixed price in OnCreate, so that the looks a
 * PriceButton can take stand side by side. The buttons are never created here, so all of them must
 * be assigned before OnCreate runs; a missing one fails at its line and leaves those after it
 * without a price.
 */
namespace Quillfen;

/// <summary>The page of price buttons, one for each state.</summary>
public sealed class GalleryPrices : Component
{
    PriceButton money = null!;
    PriceButton gold = null!;
    PriceButton work = null!;
    PriceButton @short = null!;
    PriceButton free = null!;
    PriceButton store = null!;
    PriceButton video = null!;
    PriceButton locked = null!;
    PriceButton soldOut = null!;
    PriceButton owned = null!;
    PriceButton busy = null!;
    PriceButton hours = null!;
    PriceButton all = null!;
    PriceButton dear = null!;

    protected override void OnCreate()
    {
        money.price = Price.Of(ResourceType.POINTS, 310_000);
        // Both get the same price, so that the busy button differs from the gold one only by
        // isBusy, set further down.
        gold.price = busy.price = Price.Of(ResourceType.PREMIUM, 60);
        work.price = Price.Of(ResourceType.CONTRACT, 12);
        @short.price = Price.Of(ResourceType.POINTS, 9_000_000);
        free.price = Price.free;
        store.price = Price.OfStore("$4.99");
        video.price = Price.Video("WATCH");
        locked.price = Price.Locked("LEVEL 9");
        soldOut.price = Price.soldOut;
        owned.price = Price.owned;
        busy.isBusy = true;
        (hours.what, hours.price) = ("+5 hours", Price.Of(ResourceType.PREMIUM, 125));
        (all.what, all.price) = ("BUY ALL 3", Price.Of(ResourceType.POINTS, 1_190_000));
        dear.price = Price.Of(ResourceType.PREMIUM, 4_000);
    }
}
