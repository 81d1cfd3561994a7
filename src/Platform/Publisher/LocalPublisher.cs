using System.Globalization;

namespace Bandwagon.Platform;

/// <summary>
/// A publisher that lives on this computer. Whoever plays is a guest at first, and may sign in with an account of this computer in the window that the
/// game draws for it.
/// </summary>
/// <param name="accounts">Those that there are, whatever folder a game saves in.</param>
/// <param name="analytics">Where its events go.</param>
/// <param name="get">Gives a value that this game's folder keeps by name; "" without one.</param>
/// <param name="set">Keeps it.</param>
/// <param name="openWindow">Shows the window, and calls back once it is closed.</param>
/// <param name="later">Runs work on the next frame.</param>
public sealed class LocalPublisher(
    PublisherAccounts accounts, LocalAnalytics analytics, Func<string, string> get, Action<string, string> set,
    Action<LocalPublisher, Action> openWindow, Action<Action> later) : IPublisher, IServices, IMobile, IStats, IDisposable
{
    private const string AccountKey = "publisherAccount";
    private const string GuestKey = "publisherGuest";

    private Action<string, string>? _onEvent;
    private PublisherAccount? _account;
    private bool _isReady;
    private bool _isOpen;
    private bool _isRenamed;

    public IServices Services => this;

    public IMobile Mobile => this;

    public IStats Stats => this;

    public IAnalytics Analytics => analytics;

    public bool IsReady => _isReady && IsReachable;

    /// <summary>Off plays a day on which nobody answers there.</summary>
    public bool IsReachable { get; set; } = true;

    /// <summary>Null for a guest.</summary>
    public PublisherAccount? Account => _account;

    /// <summary>Those that one can sign in with.</summary>
    public IReadOnlyList<PublisherAccount> Accounts => accounts.All;

    /// <summary>How a guest wants to be called, and his account once he has one; "" before he said so.</summary>
    public string GuestName { get => get(GuestKey); set => set(GuestKey, value); }

    public void Start(long gameId, string apiKey, string settings, Action<string, string> onEvent)
    {
        _onEvent = onEvent;
        later(() =>
        {
            // An account that is gone leaves a guest.
            if (long.TryParse(get(AccountKey), CultureInfo.InvariantCulture, out var id))
                _account = accounts.Find(id);
            analytics.ReadValues();
            _isReady = true;
            onEvent("MAVI_API_EVENT_READY", "{}");
        });
    }

    public void OnPause()
    {
    }

    public void OnResume()
    {
        if (analytics.ReadValues())
            Raise("MAVI_API_EVENT_SWRVE_RESOURCES_UPDATED");
    }

    /// <summary>With an account of this computer.</summary>
    public void SignIn(PublisherAccount account) => Play(account);

    /// <summary>With a new account. False if that couldn't be kept.</summary>
    public bool SignUp(string name)
    {
        if (accounts.Create(name) is not { } created)
            return false;
        Play(created);
        return true;
    }

    public void SignOut() => Play(null);

    /// <summary>False if the name couldn't be kept. The game hears of it when the window closes: it may take up the account anew for it.</summary>
    public bool Rename(string name)
    {
        if (_account is null)
        {
            GuestName = name;
            return true;
        }
        if (!accounts.Rename(_account.Id, name))
            return false;
        _account = _account with { Name = name };
        _isRenamed = true;
        Raise("MAVI_API_EVENT_USER_CHANGED");
        return true;
    }

    /// <summary>Whatever was told is written down when this returns.</summary>
    public void Dispose() => analytics.Flush();

    bool IServices.IsGuest() => _account is null;

    long IServices.GetUserId() => _account?.Id ?? 0;

    string? IServices.GetGameAuthToken() => _account is null ? null : accounts.GetToken(_account.Id);

    string? IServices.GetUsername() => _account?.Name;

    /// <summary>There is none here.</summary>
    void IMobile.ButtonSetNativeRendering(bool isOn)
    {
    }

    void IMobile.OpenMarravistaWindow()
    {
        if (_isOpen)
            return;
        _isOpen = true;
        Raise("MAVI_API_EVENT_OPENING_MARRAVISTA");
        openWindow(this, OnWindowClosed);
    }

    void IStats.Submit(string name, long value) => analytics.SubmitStat(name, value);

    private void OnWindowClosed()
    {
        _isOpen = false;
        if (_isRenamed)
            Raise("MAVI_API_EVENT_GAME_AUTH_TOKEN_CHANGED");
        _isRenamed = false;
        Raise("MAVI_API_EVENT_CLOSED_MARRAVISTA");
    }

    private void Play(PublisherAccount? account)
    {
        _account = account;
        set(AccountKey, account is null ? "" : account.Id.ToString(CultureInfo.InvariantCulture));
        Raise("MAVI_API_EVENT_GAME_AUTH_TOKEN_CHANGED");
    }

    private void Raise(string name) => later(() => _onEvent?.Invoke(name, "{}"));
}
