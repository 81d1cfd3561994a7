namespace Quillfen;

/// <summary>A sponsor's scene: somebody has a worry, the product lands, everybody is happy, and the small print tells the truth.</summary>
public sealed class AdScene : Component
{
    const float WORRY_TIME = 1.9f;

    /// <summary>It waits so far below its place.</summary>
    const float CROWD_HEIGHT = 244;

    public SceneObject worry = null!;
    public SceneObject product = null!;
    public Letters brand = null!;
    public SceneObject slogan = null!;
    public SceneObject smallPrint = null!;
    public SceneObject crowd = null!;
    public ParticleSystem confetti = null!;

    /// <summary>Who has the worry, and what that person does once it is gone.</summary>
    public Figure? actor;
    public string relief = "cheer";

    /// <summary>What the band plays when the product lands.</summary>
    [Names(NameKind.Sound)]
    public string jingle = "";

    SoundSource? m_band;

    public void Begin(bool withoutWorry)
    {
        brand.Object.SetActive(false);
        foreach (var late in new[] { worry, product, slogan, smallPrint })
            late.Scale = Vector2.Zero;
        m_band = AudioManager.instance.GetJingle(jingle);
        StartStep(Run(withoutWorry));
    }

    /// <summary>Who leaves has heard enough.</summary>
    protected override void OnDestroy() => m_band?.Stop();

    Steps Run(bool withoutWorry)
    {
        if (!withoutWorry)
        {
            worry.ScaleTo(1, 0.3f, Ease.OutBack);
            yield return Wait.RealSeconds(WORRY_TIME);
            worry.ScaleTo(0, 0.15f);
        }
        m_band?.Play();
        product.ScaleTo(1, 0.4f, Ease.OutBack);
        yield return Wait.RealSeconds(0.2f);
        brand.Object.SetActive(true);
        brand.Play();
        if (actor != null && relief != "")
            actor.Play(relief, loop: true);
        crowd.MoveTo(crowd.Position - new Vector2(0, CROWD_HEIGHT), 0.5f, Ease.OutBack);
        yield return Wait.RealSeconds(0.7f);
        confetti.Play();
        slogan.ScaleTo(1, 0.3f, Ease.OutBack);
        yield return Wait.RealSeconds(1);
        smallPrint.ScaleTo(1, 0.25f, Ease.OutBack);
    }
}
