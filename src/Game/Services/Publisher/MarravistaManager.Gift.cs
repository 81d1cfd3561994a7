namespace Quillfen;

/// <summary>The gift for signing in. It is given once: who has it keeps it, also signed out.</summary>
public sealed partial class MarravistaManager
{
    public string? GetLoginBonusItemName()
    {
        if (initialized)
            return config?.loginBonusItemName;
        Log.Warning($"{GetType().Name} is not initialized yet.");
        return null;
    }

    public bool HasLoginBonusItem() => GetLoginBonusItemName() is { Length: > 0 } name && ItemManager.instance.GetItemCount(name) > 0;

    /// <summary>The gift still waits for a player who has been here for a while, and nobody has told of it.</summary>
    public bool ShouldShowLoginBonusRedDot()
    {
        if (!GameManager.IsReady() || PlatformUtil.isWeb || HasLoginBonusItem() || TutorialManager.instance.IsTutorialFinished(TutorialName.MARRAVISTA))
            return false;
        var period = config?.loginBonusRedDotPostCreatedAtPeriod ?? 0;
        return period >= 1 && TimeHelper.GetTimeElapsedSinceEvent(TimeManager.instance.GetGlobalCreatedAtTime()) >= period;
    }

    /// <summary>Whichever is ready last, this or the items, calls it. Answers whether the gift was given now.</summary>
    public bool TryGrantLoginBonusItem()
    {
        if (!initialized || !ItemManager.instance.initialized || isGuest || userId == 0
            || GetLoginBonusItemName() is not { Length: > 0 } name || HasLoginBonusItem() || !ItemManager.instance.AddItem(name, 1, true))
        {
            return false;
        }
        if (GameManager.IsReady())
            SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        return true;
    }
}
