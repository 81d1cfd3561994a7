namespace Quillfen;

/// <summary>How much the player has of one resource, always. The amount can roll to a new one instead of jumping.</summary>
public class ResourceGridItem : IconAndLabelBehaviour
{
    public bool tweenAmount;
    public SKColor amountIncrementColor = SKColors.White;
    public SKColor amountDecrementColor = SKColors.White;

    /// <summary>Where a count leads; none before the first amount was shown.</summary>
    BigInteger? m_endDisplayAmount;
    BigInteger m_startDisplayAmount;
    SKColor m_amountOriginalColor;
    Tween? m_amountTweenDescr;

    /// <summary>A template can say it too.</summary>
    public string resourceType { get; set; } = "";

    /// <summary>Money speaks for itself; every other resource shows its icon.</summary>
    public virtual void Populate(string resourceType)
    {
        this.resourceType = resourceType;
        if (icon != null)
        {
            icon.Object.SetActive(resourceType != ResourceType.POINTS);
            if (resourceType != ResourceType.POINTS)
                icon.Sprite = SpriteManager.instance.GetResourceIcon(resourceType);
        }
        RefreshAmount();
    }

    public virtual void RefreshAmount()
    {
        if (!UserManager.instance.hasUser)
            return; // Still loading. Whoever shows the screens afterwards asks again.
        var amount = ResourceManager.instance.GetResourceAmount(resourceType);
        if (!tweenAmount || m_endDisplayAmount == null)
        {
            m_startDisplayAmount = amount;
            m_endDisplayAmount = amount;
            Show(amount);
        }
        else if (amount != m_endDisplayAmount)
        {
            CountTo(amount);
        }
    }

    /// <summary>More gold is in the shop.</summary>
    public void OnMoreClick()
    {
        DialogManager.instance.CloseAllActiveDialogs();
        ShopManager.instance.OpenHardCurrencyPanel();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_amountOriginalColor = labelColor;
    }

    protected override void OnEnable()
    {
        ResourceManager.instance.amountChangedCallbacks.Add(OnAmountChanged);
        if (resourceType != "")
            Populate(resourceType);
    }

    protected override void OnDisable() => ResourceManager.instance.amountChangedCallbacks.Remove(OnAmountChanged);

    void OnAmountChanged(string type)
    {
        if (type == resourceType)
            RefreshAmount();
    }

    /// <summary>An interrupted count goes on from where it would have ended.</summary>
    void CountTo(BigInteger amount)
    {
        if (m_amountTweenDescr is { IsRunning: true })
            m_startDisplayAmount = m_endDisplayAmount!.Value;
        m_endDisplayAmount = amount;
        var start = m_startDisplayAmount;
        if (amount > start)
            TweenIcon();
        labelColor = amount > start ? amountIncrementColor : amountDecrementColor;
        m_amountTweenDescr = Tween.Value(this, 0, 1, iconTweenTime, t => Show(t >= 1 ? amount : start + BigInteger.Multiply(amount - start, t)), kind: "count")
            .OnDone(() =>
            {
                m_startDisplayAmount = amount;
                labelColor = m_amountOriginalColor;
            });
    }

    void Show(BigInteger amount) =>
        labelText = (resourceType == ResourceType.POINTS ? "$" : "") + BigIntegerUtil.Abbreviate(amount);
}
