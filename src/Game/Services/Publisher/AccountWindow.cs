using Bandwagon.Platform;

namespace Quillfen;

/// <summary>
/// The publisher's window, drawn by the game: signing in and out, and a name. It lies over all of the game and stays there while a new session begins below.
/// </summary>
public sealed class AccountWindow : Component
{
    LocalPublisher m_publisher = null!;
    Action? m_closed;

    /// <summary>The name is for a new account, not for who plays now.</summary>
    bool m_isNewAccount;

    /// <summary>Equal to null while it is closed.</summary>
    public static AccountWindow instance { get; private set; } = null!;

    /// <summary>Who is on the tag: the candidate of the campaign, and somebody else while there is none.</summary>
    public Figure figure = null!;
    public Text nameText = null!;
    public Text noteText = null!;

    // One of these is in view: what a guest can do or somebody who has signed in, with the facts below it, or a name to write, or the accounts to choose from.
    public SceneObject guestPanel = null!;
    public SceneObject memberPanel = null!;
    public SceneObject factsPanel = null!;
    public SceneObject namePanel = null!;
    public SceneObject accountsPanel = null!;

    public SceneObject giftPanel = null!;
    public SceneObject giftMark = null!;
    public Image giftIcon = null!;
    public Text giftNoteText = null!;
    public Text giftNameText = null!;
    public Text giftDescriptionText = null!;
    public Text footText = null!;
    public TextField nameField = null!;
    public CellList accounts = null!;

    static LocalizationManager texts => LocalizationManager.instance;

    public static void Open(LocalPublisher publisher, Action closed) => Template.Get(nameof(AccountWindow)).Build<AccountWindow>().Show(publisher, closed);

    /// <summary>Who is new here needs no questions: a name is found, and can be changed.</summary>
    public void OnSignInClick()
    {
        if (m_publisher.Accounts.Count == 0)
            SignUp(m_publisher.GuestName is { Length: > 0 } name ? name : RollName());
        else
            ShowAccounts();
    }

    public void OnSignOutClick()
    {
        m_publisher.SignOut();
        ShowHome();
    }

    public void OnNameClick() => AskName(m_publisher.Account?.Name ?? m_publisher.GuestName, isNewAccount: false);

    public void OnNewAccountClick() => AskName(RollName(), isNewAccount: true);

    /// <summary>The tag shows how it will look.</summary>
    public void OnNameTyped(string name) => nameText.Value = name;

    public void OnRollClick() => nameField.Value = RollName();

    public void OnNameDoneClick()
    {
        var name = nameField.Value.Trim();
        if (name == "")
            return;
        if (m_isNewAccount)
            SignUp(name);
        else
            ShowHome(m_publisher.Rename(name));
    }

    public void OnBackClick() => ShowHome();

    public void SignIn(PublisherAccount account)
    {
        m_publisher.SignIn(account);
        ShowHome();
    }

    public void OnCloseClick()
    {
        var closed = m_closed;
        m_closed = null;
        Object.Destroy();
        closed?.Invoke();
    }

    protected override void OnCreate() => instance = this;

    /// <summary>The gift comes a moment after signing in.</summary>
    protected override void Update()
    {
        if (factsPanel.ActiveSelf)
            giftMark.SetActive(MarravistaManager.instance.initialized && MarravistaManager.instance.HasLoginBonusItem());
        giftNoteText.Value = texts.GetText(giftMark.ActiveSelf ? "account_gift_owned" : "account_gift_offered");
    }

    protected override void OnDestroy() => OnCloseClick();

    void Show(LocalPublisher publisher, Action closed)
    {
        (m_publisher, m_closed) = (publisher, closed);
        var gift = MarravistaManager.instance.config?.loginBonusItemName ?? "";
        giftPanel.SetActive(gift != "");
        giftIcon.Sprite = SpriteManager.instance.GetItemIcon(gift);
        giftNameText.Value = texts.GetItemName(gift);
        giftDescriptionText.Value = texts.GetItemDescription(gift);
        ShowHome();
    }

    void SignUp(string name) => ShowHome(m_publisher.SignUp(name));

    void ShowHome(bool isKept = true)
    {
        var account = m_publisher.Account;
        if (UserManager.instance.GetUser(GameMode.Default)?.selectedCandidate is { alignment: { Length: > 0 } alignment } candidate)
            (figure.Rig, figure.Skin) = ("contender", $"{alignment}_{candidate.gender}");
        nameText.Value = NameOf(m_publisher);
        noteText.Value = texts.GetText(account == null ? "account_guest_note" : "account_member_note");
        footText.Value = texts.GetText(isKept ? "account_sign_out_note" : "account_not_kept");
        ShowOnly(account == null ? guestPanel : memberPanel, factsPanel);
    }

    void ShowAccounts()
    {
        accounts.Fill(m_publisher.Accounts, (AccountRow row, PublisherAccount account) => row.Populate(this, account));
        ShowOnly(accountsPanel);
    }

    void AskName(string name, bool isNewAccount)
    {
        m_isNewAccount = isNewAccount;
        nameField.Value = name;
        ShowOnly(namePanel);
        World.Current.Input.Selected = nameField.Object;
    }

    void ShowOnly(params SceneObject[] panels)
    {
        foreach (var panel in new[] { guestPanel, memberPanel, factsPanel, namePanel, accountsPanel })
            panel.SetActive(panels.Contains(panel));
    }

    /// <summary>Another one than the last.</summary>
    string RollName()
    {
        var names = MarravistaManager.instance.config?.suggestedNames.FindAll(name => name != nameField.Value) ?? [];
        return names.Count == 0 ? "" : names[Random.Shared.Next(names.Count)];
    }

    /// <summary>What whoever plays is called, signed in or not.</summary>
    public static string NameOf(LocalPublisher publisher) => publisher.Account?.Name
        ?? (publisher.GuestName is { Length: > 0 } name ? name : texts.GetText("account_guest", new() { ["number"] = GuestNumber() }));

    /// <summary>Four digits that stay the same on this device.</summary>
    static string GuestNumber() => (1000 + SystemInfoHelper.deviceUniqueIdentifier.Aggregate(0, (sum, letter) => (sum * 31 + letter) % 9000)).ToString();
}

/// <summary>An account to sign in with.</summary>
public sealed class AccountRow : Component
{
    AccountWindow m_window = null!;
    PublisherAccount m_account = null!;

    public Text nameText = null!;

    public void Populate(AccountWindow window, PublisherAccount account)
    {
        (m_window, m_account) = (window, account);
        nameText.Value = account.Name;
    }

    public void OnClick() => m_window.SignIn(m_account);
}
