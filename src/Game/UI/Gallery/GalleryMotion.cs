namespace Quillfen;

/// <summary>The page of motions: a press on its trophy tells the animator to cheer, one on its button sends coins to a counter.</summary>
public sealed class GalleryMotion : Component
{
    public Animator trophy = null!;
    public ParticleSystem coins = null!;
    public Image goal = null!;

    public void OnTrophyClick() => trophy.SetTrigger("Cheer");

    public void OnCollectClick() => coins.Play();

    protected override void OnCreate() => coins.OnArrive.Add(() => goal.Flash(SKColors.White, 0.2f));
}
