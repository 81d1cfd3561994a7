using System.Globalization;

namespace Quillfen;

/// <summary>The vault on the island, fuller with every deposit, and the purchase that brings home what is in it.</summary>
public sealed class OffshoreAccountDialog : BaseDialog
{
    const string InteractibleSprite = "InteractibleButton";
    const string NonInteractibleSprite = "NonInteractibleButton";

    /// <summary>The bar of an account without a limit.</summary>
    const int MAX_WITHOUT_LIMIT = 100;

    public Image banner = null!;
    public ProgressBar progressBar = null!;
    public Button purchaseButton = null!;
    public Text purchaseText = null!;
    public Text purchaseCostLabel = null!;
    public Text infoLabel = null!;

    BankAccountConfig? m_accountConfig;
    IAPBundleConfig? m_bundleConfig;

    BigInteger balance => BankManager.instance.GetBankAccountAmount(m_accountConfig);

    public void Populate(BankAccountConfig? accountConfig)
    {
        m_accountConfig = accountConfig;
        if (accountConfig == null)
            return;
        BankManager.instance.TryReset(); // Nobody may see, or buy, what is gone with the old week.
        SetTitleText(LocalizationManager.instance.GetBankAccountName(accountConfig.name));
        m_bundleConfig = accountConfig.GetIAPBundleConfig();
        PopulateBannerPanel(accountConfig);
        PopulatePurchasePanel(accountConfig);
        PopulateInfoPanel(accountConfig);
        TutorialManager.instance.TryTriggerTutorial(TutorialName.BANK_ACCOUNT);
    }

    /// <summary>A quarter of the vault for each picture.</summary>
    public int GetSpritePercent() => m_accountConfig?.GetPercent(balance) switch
    {
        null or < 26 => 0,
        <= 50 => 1,
        <= 75 => 2,
        _ => 3,
    };

    public void OnPurchaseClick()
    {
        if (m_bundleConfig is not { } bundle || m_accountConfig is not { } account)
            return;
        var texts = LocalizationManager.instance;
        if (balance < account.minAmountGoldToPurchase)
        {
            DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, texts.GetText("Alert_Offshore_Not_Enough_Premium", new()
            {
                ["premium"] = account.minAmountGoldToPurchase.ToString(CultureInfo.InvariantCulture),
            }), null);
            return;
        }
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = texts.GetText("BankAccountWithdrawal_" + account.name, new() { ["amount"] = BigIntegerUtil.Abbreviate(balance) }),
            acceptButtonText = GetCostLabel(bundle),
            acceptButtonIconSprite = PlatformUtil.isWeb ? "vont_single" : "",
            cancelButtonText = texts.GetText("Cancel"),
            acceptButtonCallback = () => Purchase(bundle, account),
        }, ZararOdaState.CTA_Idle);
    }

    /// <summary>The purchase itself has paid the balance out.</summary>
    public void OnPurchaseAttemptComplete(IAPPurchase attempt)
    {
        if (!attempt.success)
            return;
        var bank = BankManager.instance;
        bank.SetBankAccountAmount(bank.GetOffshoreAccountName(), 0);
        bank.ActiveOffshore(false);
        SessionManager.instance.SaveUserImmediately(null, forceSave: true, forceUpdate: false);
        if (this != null) // The store may answer after the dialog was closed.
            Close();
    }

    /// <summary>The question may have stood there for hours.</summary>
    void Purchase(IAPBundleConfig bundle, BankAccountConfig account)
    {
        BankManager.instance.TryReset();
        if (balance >= account.minAmountGoldToPurchase)
            IAPManager.instance.Purchase(bundle.name, "", OnPurchaseAttemptComplete);
        else if (this != null)
            Populate(account);
    }

    void PopulateBannerPanel(BankAccountConfig account)
    {
        banner.Sprite = SpriteManager.instance.GetBankAccountBannerByPercent(account.name, (SpriteManager.OFFSHORE_PERCENT)GetSpritePercent());
        progressBar.Formatter = bar => LocalizationManager.instance.GetText("BankAccountProgress_" + account.name, new()
        {
            ["current"] = StringUtil.AddCommasAtThousands((int)bar.Value),
            ["max"] = StringUtil.AddCommasAtThousands((int)bar.Max),
        });
        progressBar.Max = account.limit > 0 ? Whole(account.limit) : MAX_WITHOUT_LIMIT;
        progressBar.Value = Whole(balance);
        progressBar.Refresh();
    }

    void PopulatePurchasePanel(BankAccountConfig account)
    {
        var sprites = SpriteManager.instance;
        purchaseButton.Interactable = m_bundleConfig != null && balance > 0;
        var face = sprites.GetSprite(sprites.GetSpriteName(balance < account.minAmountGoldToPurchase ? NonInteractibleSprite : InteractibleSprite));
        purchaseButton.Target!.Sprite = purchaseText.Style = purchaseCostLabel.Style = face;
        purchaseCostLabel.Value = m_bundleConfig == null ? "" : GetCostLabel(m_bundleConfig);
    }

    void PopulateInfoPanel(BankAccountConfig account)
    {
        var hasAscended = UserManager.instance.HasMadeAscension();
        string Deposit(BankDepositType type) => account.GetBankDepositConfig(type)?.amount.ToString() ?? "0";
        infoLabel.Value = LocalizationManager.instance.GetText((hasAscended ? "BankAccountInfo_ascension_" : "BankAccountInfo_") + account.name, new()
        {
            ["electionsGold"] = Deposit(BankDepositType.FirstTimeProgressLevel),
            ["adGold"] = Deposit(BankDepositType.AdViewSuccess),
            ["ascensionAdViewSuccess"] = Deposit(BankDepositType.AscensionAdViewSuccess),
        });
    }

    static string GetCostLabel(IAPBundleConfig bundle) => IAPManager.instance.GetStoreFormattedProductPrice(bundle.androidProductId ?? "");

    static int Whole(BigInteger amount) => amount > int.MaxValue ? int.MaxValue : BigInteger.ToInt32(amount);
}
