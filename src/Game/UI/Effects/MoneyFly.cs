namespace Quillfen;

/// <summary>
/// A coin on its way from where money was made to the counter that it fills, before everything else on the stage:
/// <c>MoneyFly.Send(buyButton.Object, PointsPanel.instance.coin)</c>.
/// </summary>
public sealed class MoneyFly : Component, IObjectPoolable
{
    const string TEMPLATE = "MoneyFly";

    /// <summary>More at once would only be a cloud.</summary>
    const int MOST_COINS = 24;

    const float FLIGHT_TIME = 0.6f;
    const float GAP = 0.05f;

    /// <summary>Sends some coins, or other sprites, and lets the counter's icon jump as they arrive. What nobody can see sends none.</summary>
    public static void Send(SceneObject from, SceneObject to, int coins = 5, string sprite = "coin")
    {
        if (QualitySettingsHelper.IsLowEndDevice() || !to.IsActive || !IsInView(from))
            return;
        var pool = ObjectPoolManager.instance;
        var flying = pool.objectPool.TryGetValue(TEMPLATE, out var items) ? items.Count(item => item != null && item.IsActive) : 0;
        for (var i = 0; i < Math.Min(coins, MOST_COINS - flying); i++)
            pool.Get(TEMPLATE)?.GetComponent<MoneyFly>()?.Fly(Middle(from), to, i * GAP, sprite);
    }

    public void PoolAwake() => Tween.CancelAll(this);

    public void PoolStart()
    {
    }

    /// <summary>On the stage, and not cut off as a neighbouring page or a row further down is.</summary>
    static bool IsInView(SceneObject o)
    {
        var seen = SKRect.Create(World.Current.StageSize.X, World.Current.StageSize.Y);
        for (var outer = o; outer is not null; outer = outer.Parent)
        {
            if (outer.GetComponent<Clip>() is not null)
                seen = SKRect.Intersect(seen, outer.StageRect);
        }
        return o.IsActive && seen.IntersectsWith(o.StageRect);
    }

    static Vector2 Middle(SceneObject o) => new(o.StageRect.MidX, o.StageRect.MidY);

    /// <summary>First out to one side, then ever faster to the counter.</summary>
    void Fly(Vector2 start, SceneObject to, float delay, string sprite)
    {
        Object.GetComponent<Image>()!.Sprite = sprite;
        Object.Scale = Vector2.Zero;
        var bend = start + new Vector2(Random.Shared.Next(-110, 110), Random.Shared.Next(-30, 110));
        var target = Middle(to);
        Tween.Value(this, 0, 1, FLIGHT_TIME, t =>
        {
            Object.Position = Vector2.Lerp(Vector2.Lerp(start, bend, t), Vector2.Lerp(bend, target, t), t);
            Object.Scale = new(Math.Min(1, t * 8));
        }, Ease.InQuad).Delay(delay).OnDone(() => Arrive(to));
    }

    void Arrive(SceneObject to)
    {
        ObjectPoolManager.instance.Release(Object);
        if (to == null)
            return;
        to.Scale = Vector2.One;
        to.ScaleTo(1.18f, 0.08f, Ease.OutQuad).PingPong(2);
    }
}
