namespace Quillfen;

/// <summary>The offers of the event: some that run out, and ladders whose next step opens with each purchase.</summary>
public sealed class UserEventSalesDialog : BaseDialog
{
    const string SELLER = "EventSeller_";
    const string DIALOG_ICON = "UserEventSalesDialogIcon";

    [Missing("Unable to populate sale items. Null sales container reference")]
    public SceneObject salesContainer = null!;

    /// <summary>Who sells, from the template named <c>EventSeller_</c> and the event's template; without one there is a picture.</summary>
    public SceneObject seller = null!;
    [Missing("Unable to populate panel image. Null image reference in inspector")]
    public Image imagePanel = null!;
    [Missing("Unable to populate panel description. Null text reference in inspector")]
    public Text textDescription = null!;
    public Template DynamicSalePrefab = null!;
    public Template TierSalePrefab = null!;

    /// <summary>In place of the offers while there are none.</summary>
    public SceneObject emptyNote = null!;

    readonly List<UserEventSaleGridItem> items = [];

    public void Populate()
    {
        var template = UserEventManager.instance.GetActivatedTemplateName();
        SetTitleText(EventTexts.Get("UserEventSalesDialog", template));
        textDescription.Value = EventTexts.Get("UserEventSalesDialogDescription", template);
        seller.DestroyChildren();
        var hasSeller = Template.Exists(SELLER + template);
        if (hasSeller)
            Template.Build(SELLER + template, seller);
        imagePanel.Object.SetActive(!hasSeller);
        imagePanel.Sprite = SpriteManager.instance.GetSprite(SpriteManager.instance.GetSpriteName(DIALOG_ICON), "DefaultIcon");
        PopulateSales();
    }

    protected override void OnCreate() => UserEventSaleConfig.Events.OnPurchaseSuccess.Add(RefreshEmptyNote);

    void PopulateSales()
    {
        items.ForEach(item => item.Object.Destroy());
        items.Clear();
        UserEventSalesManager.instance.TryGetDailySales(out var sales);
        foreach (var sale in sales)
        {
            sale.Refresh(); // Who has just come in sees at once what is on.
            if ((sale.type == UserEventSaleType.TIER ? TierSalePrefab : sale.type == UserEventSaleType.DYNAMIC ? DynamicSalePrefab : null) is not { } cell)
                continue;
            var item = cell.Build<UserEventSaleGridItem>(salesContainer);
            item.Populate(sale);
            items.Add(item);
        }
        RefreshEmptyNote();
    }

    void RefreshEmptyNote() => emptyNote.SetActive(!items.Exists(item => item.Object.ActiveSelf));
}
