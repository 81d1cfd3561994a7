namespace Quillfen;

/// <summary>The scenes that the program can open.</summary>
public static class Scenes
{
    /// <summary>The game itself.</summary>
    public const string Main = "main";

    /// <summary>All that screens are made of, in every state, and every dialog, filled.</summary>
    public const string Gallery = "gallery";

    /// <summary>Makes them known to the world; call it once for each world.</summary>
    public static void Register(World world)
    {
        ComponentTypes.Neighbour = typeof(Scenes);
        world.AddScene(Main, () => new SceneObject("GameManager").AddComponent<GameManager>());
        world.AddScene(Gallery, GalleryPlayer.Begin);
    }
}
