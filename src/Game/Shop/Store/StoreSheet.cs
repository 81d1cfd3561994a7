using Bandwagon.Platform;

namespace Quillfen;

/// <summary>
/// What the store shows when something is bought "for money": it says at once that there is none. It lies over all of the game, as the store of a phone would.
/// </summary>
public sealed class StoreSheet : Component
{
    Action<StoreAnswer>? m_answer;

    /// <summary>Equal to null while nobody is asked.</summary>
    public static StoreSheet instance { get; private set; } = null!;

    public Text nameText = null!;
    public Text priceText = null!;
    public Text discountText = null!;

    /// <summary>What one gets, each a <see cref="StoreGood"/>.</summary>
    public SceneObject goods = null!;
    public Template goodTemplate = null!;

    public static void Ask(StoreProduct product, Action<StoreAnswer> answer) => Template.Get(nameof(StoreSheet)).Build<StoreSheet>().Show(product, answer);

    /// <summary>What belongs to an event would be gone with it.</summary>
    public void OnBuyClick() => Answer(UserEventManager.instance.IsOver() ? StoreAnswer.Cancel : StoreAnswer.Buy);

    public void OnCancelClick() => Answer(StoreAnswer.Cancel);

    /// <summary>Plays a card that is declined.</summary>
    public void OnFailClick()
    {
        Answer(StoreAnswer.Fail);
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, LocalizationManager.instance.GetText("store_declined"), null);
    }

    protected override void OnCreate() => instance = this;

    /// <summary>A question that goes with the scene was answered by leaving.</summary>
    protected override void OnDestroy() => Answer(StoreAnswer.Cancel);

    void Show(StoreProduct product, Action<StoreAnswer> answer)
    {
        m_answer = answer;
        nameText.Value = product.Title;
        priceText.Value = product.PriceText;
        discountText.Value = "-" + product.PriceText;
        foreach (var reward in IAPManager.instance.GetBundleConfigByProductId(product.Id)?.rewards ?? [])
            goodTemplate.Build<StoreGood>(goods).Populate(reward);
    }

    void Answer(StoreAnswer answer)
    {
        var waiting = m_answer;
        m_answer = null;
        Object.Destroy();
        waiting?.Invoke(answer);
    }
}

/// <summary>One thing of a bundle, with its amount.</summary>
public sealed class StoreGood : IconAndLabelBehaviour
{
    public void Populate(RewardConfig reward)
    {
        iconSprite = RewardHelper.GetRewardIcon(reward) ?? "";
        labelText = RewardHelper.LocalizeReward(reward) ?? "";
    }
}
