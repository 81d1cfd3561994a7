namespace Quillfen;

/// <summary>How the player is found, and how others see him.</summary>
public sealed partial class SessionManager
{
    /// <summary>This device's id for a guest. It opens the account, so it is for no log and no screen.</summary>
    public string GetGuid() => PlayerLogin.GetGuid();

    /// <summary>Null: the next one who asks gets a new id.</summary>
    public void SetGuid(string? guid) => PlayerLogin.SetGuid(guid);

    public string? GetDisplayName() => backend.accountInfo?.TitleInfo?.DisplayName;

    public bool HasDisplayName() => !string.IsNullOrEmpty(GetDisplayName());

    /// <summary>Others see the player by the name that he has at the publisher.</summary>
    public void UpdateDisplayName()
    {
        var name = backend.authContext == AuthContext.Marravista ? publisher.username : backend.accountInfo?.MarravistaInfo?.MarravistaName;
        if (backend.accountInfo?.TitleInfo != null && !string.IsNullOrEmpty(name) && name != GetDisplayName()
            && name != backend.updateUserTitleDisplayNamePendingRequest?.DisplayName)
            backend.StartStep(backend.UpdateUserTitleDisplayName(name, result => OnUpdateDisplayNameResult(result.DisplayName)));
    }

    void OnUpdateDisplayNameResult(string name)
    {
        if (backend.accountInfo?.TitleInfo is { } info)
            info.DisplayName = name;
    }

    /// <summary>Invites the player to sign in, for without that he has no name.</summary>
    public void DisplayUpdateDisplayNameConfirmationDialog() => DialogHelper.DisplayFancyConfirm(new()
    {
        messageText = LocalizationManager.instance.GetPrefixedText("UpdateDisplayName", LocalizationPrefix.CONFIRM_MESSAGE),
        acceptButtonCallback = publisher.ShowRegistrationBox,
        acceptButtonIconSprite = "marravista_button",
    }, ZararOdaState.Neutral_Idle);
}
