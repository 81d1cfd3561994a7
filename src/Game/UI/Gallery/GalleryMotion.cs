namespace Quillfen;

/// <summary>The page of motions: a press on its trophy tells the animator to cheer.</summary>
public sealed class GalleryMotion : Component
{
    public Animator trophy = null!;

    public void OnTrophyClick() => trophy.SetTrigger("Cheer");
}
