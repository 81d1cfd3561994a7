namespace Quillfen;

/// <summary>What the offer of an event is doing. It tells so when it begins, and moves on when something else has become true.</summary>
public abstract class UserEventSaleState(UserEventSaleConfig sale, Callbacks announcement) : StateBehaviour.State
{
    public override void Start() => announcement.Raise();

    public override void Refresh()
    {
        (Type State, Func<bool> IsNow, Action Begin)[] ways =
        [
            (typeof(UserEventSaleCooldown), sale.IsDailySaleOnCooldown, sale.SetCooldown),
            (typeof(UserEventSaleComplete), sale.IsComplete, sale.SetComplete),
            (typeof(UserEventSaleExpired), sale.IsDailySaleExpired, sale.SetExpired),
            (typeof(UserEventSaleActive), () => true, sale.SetActive),
        ];
        // What it is doing now is asked first, so that an offer which was bought out stays so when its time is up.
        var way = sale.IsDailySaleEligibleToUse()
            ? ways[..^1].OrderBy(way => way.State != GetType()).Append(ways[^1]).First(way => way.IsNow())
            : (typeof(UserEventSaleInactive), () => true, sale.SetInactive);
        if (way.State != GetType())
            way.Begin();
    }

    public override void End()
    {
    }
}

/// <summary>Not for this player, or not looked at yet.</summary>
public sealed class UserEventSaleInactive(UserEventSaleConfig sale) : UserEventSaleState(sale, sale.OnSaleInactive)
{
    public override void Start()
    {
        base.Start();
        Refresh();
    }
}

/// <summary>Its time is still to come.</summary>
public sealed class UserEventSaleCooldown(UserEventSaleConfig sale) : UserEventSaleState(sale, sale.OnSaleCooldown);

public sealed class UserEventSaleActive(UserEventSaleConfig sale) : UserEventSaleState(sale, sale.OnSaleActive);

/// <summary>Bought out.</summary>
public sealed class UserEventSaleComplete(UserEventSaleConfig sale) : UserEventSaleState(sale, sale.OnSaleComplete);

public sealed class UserEventSaleExpired(UserEventSaleConfig sale) : UserEventSaleState(sale, sale.OnSaleExpire);

/// <summary>The player is paying. Only the end of the purchase ends it.</summary>
public sealed class UserEventSalePurchasing(UserEventSaleConfig sale) : UserEventSaleState(sale, sale.OnSalePurchasing)
{
    public override void Refresh()
    {
    }
}
