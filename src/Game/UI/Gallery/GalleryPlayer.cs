namespace Quillfen;

/// <summary>Somebody with a full purse, for samples that show what a player has or sell him something. No game runs behind him, and nothing is saved.</summary>
public sealed class GalleryPlayer : Component
{
    protected override void OnCreate()
    {
        new SceneObject(nameof(GameManager)).AddComponent<GameManager>(game => game.Enabled = false);
        TimeManager.instance.serverTime = TimeUtil.GetDeviceTime();
        UserManager.instance.SetUser(new UserModel
        {
            resources = new() { [ResourceType.POINTS] = 1_284_000, [ResourceType.PREMIUM] = 480, [ResourceType.CONTRACT] = 48 },
        });
        StartStep(Start());
    }

    Steps Start()
    {
        yield return StartStep(LocalizationManager.instance.Initialize());
        yield return StartStep(SpriteManager.instance.Initialize());
        yield return StartStep(ResourceManager.instance.PreInitialize());
        yield return StartStep(ResourceManager.instance.Initialize());
        yield return StartStep(ItemManager.instance.PreInitialize());
    }
}
