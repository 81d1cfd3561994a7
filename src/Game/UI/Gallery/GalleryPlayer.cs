namespace Quillfen;

/// <summary>Who plays the game behind the gallery. His saves lie beside those of the player, and he begins anew each time.</summary>
public static class GalleryPlayer
{
    /// <summary>Names of those that one can choose from.</summary>
    public const string NEWCOMER = "newcomer";
    public const string BROKE = "broke";
    public const string RICH = "rich";

    const string FOLDER = "gallery";
    const string CHOICE = "gallery.player";

    public static string chosen => Preferences.GetText(CHOICE, RICH);

    /// <summary>Lets another one play: the gallery opens anew, at the page that was open.</summary>
    public static void Choose(string player)
    {
        if (World.Current.Scene != Scenes.Gallery)
            throw new InvalidOperationException("Only the gallery has players to choose from.");
        if (player == chosen)
            return;
        Preferences.SetText(CHOICE, player);
        GameManager.instance.StartStep(GameManager.instance.HardRestart(false));
    }

    /// <summary>Begins the game with the gallery in place of its main screen.</summary>
    public static void Begin()
    {
        if (Path.GetFileName(DataFolder.Root) != FOLDER)
            DataFolder.Use(DataFolder.File(FOLDER));
        DataFolder.UseShared(DataFolder.File("shared"));
        new SceneObject(nameof(GameManager)).AddComponent<GameManager>(game => game.mobileUIPrefab = nameof(Gallery));
        // What an earlier player has left in the account would take the place of this one, again and again.
        if (Directory.Exists(DataFolder.SharedFile("cloud/players")))
            Directory.Delete(DataFolder.SharedFile("cloud/players"), recursive: true);
        RunMemory.current.refusedUntil = float.PositiveInfinity; // Nor does he leave anything there.
        // A session goes on with the profile that it finds.
        UserManager.instance.SetUser(MakeProfile());
    }

    static UserModel MakeProfile()
    {
        var profile = ConfigManager.instance.GetConfig<UserModel>("users", chosen == NEWCOMER ? "default_new_user" : "sample_veteran")!.Clone();
        profile.flags = new(profile.flags ?? []) { [TutorialManager.SKIP_ALL] = true };
        if (chosen == NEWCOMER)
        {
            profile.investments = new() { ["investment_default_1"] = new() { amount = 1 } };
            profile.savedStats = new() { ["investment_count_all"] = new() { game = 1, life = 1, all = 1 } };
            return profile;
        }
        // What goes on until the next day, week and tide.
        profile.timers = new[] { "reset_daily_contracts", "reset_weekly_contracts", "reset_offshore_account" }.ToDictionary(timer => timer, _ => TimeUtil.GetDeviceTime() + 40_000);
        foreach (var resource in new[] { ResourceType.POINTS, ResourceType.PREMIUM, ResourceType.CONTRACT, ResourceType.ASCENSION_TIER_1 })
            profile.resources![resource] = chosen == RICH ? 88_888 : 0;
        if (chosen != RICH)
            return profile;
        profile.resources![ResourceType.POINTS] = new("888e42");
        foreach (var name in profile.items!.Keys.Where(name => profile.counters!.ContainsKey($"politician_{name}_level")).ToArray())
            profile.items[name] = 40; // Copies enough for a promotion.
        return profile;
    }
}
