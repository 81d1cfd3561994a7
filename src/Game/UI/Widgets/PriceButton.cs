namespace Quillfen;

/// <summary>
/// A button that sells: <c>buyButton.price = Price.Of(ResourceType.PREMIUM, 60)</c>. It shows what is asked for, and hears by itself when the player can
/// pay it or no longer can.
/// </summary>
public sealed class PriceButton : Button
{
    const string CLOSED_FACE = "button-disabled";

    /// <summary>Says what one gets, above the price; hidden without words.</summary>
    public Text whatText = null!;
    public Image priceIcon = null!;
    public Text priceText = null!;

    /// <summary>Takes the place of the words while a purchase is under way.</summary>
    public SceneObject busyMark = null!;
    public SceneObject words = null!;

    /// <summary>Who can't pay may press it all the same, and whoever sells answers that: with more gold, say.</summary>
    public bool opensWhenShort;

    Price m_price = Price.free;
    bool m_isBusy;
    bool m_isShut;

    public Price price
    {
        get => m_price;
        set
        {
            if (value.text != m_price.text)
                NoteChange();
            m_price = value;
            Deliberate = value.isDear;
            Refresh();
        }
    }

    public string what
    {
        get => whatText.Value;
        set
        {
            whatText.Value = value;
            whatText.Object.SetActive(value != "");
        }
    }

    /// <summary>Set it for as long as a purchase takes: nobody buys twice meanwhile.</summary>
    public bool isBusy
    {
        get => m_isBusy;
        set
        {
            m_isBusy = value;
            Refresh();
        }
    }

    /// <summary>It sells nothing for now, whatever the price, and looks like that.</summary>
    public bool isShut
    {
        get => m_isShut;
        set
        {
            m_isShut = value;
            Refresh();
        }
    }

    /// <summary>The player has enough to pay.</summary>
    public bool isCovered { get; private set; } = true;

    protected override bool IsOpen => m_price.isOffered && !m_isBusy && !m_isShut && (isCovered || opensWhenShort);

    protected override void OnCreate()
    {
        base.OnCreate();
        what = what;
        GreysOut = false; // It has a face of its own for that, which is quicker to paint.
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ResourceManager.instance.amountChangedCallbacks.Add(OnAmountChanged);
        ItemManager.instance.itemCountModifiedCallbacks.Add(OnItemCountChanged);
        Refresh();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ResourceManager.instance.amountChangedCallbacks.Remove(OnAmountChanged);
        ItemManager.instance.itemCountModifiedCallbacks.Remove(OnItemCountChanged);
    }

    void OnItemCountChanged(string name, int count) => OnAmountChanged(name);

    void OnAmountChanged(string name)
    {
        if (m_price.isPaidWith(name) && m_price.isCovered() != isCovered)
            Refresh();
    }

    void Refresh()
    {
        isCovered = m_price.isCovered();
        var face = m_price.face == "" || m_isBusy || (IsOpen && isCovered) ? m_price.face : CLOSED_FACE;
        if (Target != null)
            Target.Sprite = face;
        priceText.Value = m_price.text;
        priceText.Style = whatText.Style = face == "" ? "owned" : face;
        priceIcon.Sprite = m_price.icon;
        priceIcon.Object.SetActive(m_price.icon != "");
        priceIcon.Greyed = face == CLOSED_FACE;
        words.SetActive(!m_isBusy);
        busyMark.SetActive(m_isBusy);
        OpenChanged();
    }
}
