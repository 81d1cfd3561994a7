using System.Globalization;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Plays sponsors' scenes one after the other. The player can leave at any time; who stays gets what was promised.</summary>
public sealed class AdFilm : Component
{
    const float SCENE_TIME = 6;

    /// <summary>Nobody asked for it: only the name of the product and what it does.</summary>
    const float FORCED_SCENE_TIME = 3.5f;

    Action<AdEnding>? m_ended;
    double m_start;
    double m_end;

    /// <summary>Equal to null while no film runs.</summary>
    public static AdFilm instance { get; private set; } = null!;

    public SceneObject stage = null!;
    public Image timeRing = null!;
    public Text secondsText = null!;
    public Text countText = null!;
    public SceneObject reward = null!;
    public Text rewardText = null!;
    public Image rewardBar = null!;

    public void Show(IReadOnlyList<string> films, bool isForced, Action<AdEnding> ended)
    {
        m_ended = ended;
        var sceneTime = isForced ? FORCED_SCENE_TIME : SCENE_TIME;
        (m_start, m_end) = (GameTime.RealNow, GameTime.RealNow + films.Count * sceneTime);
        reward.SetActive(!isForced);
        rewardText.Value = LocalizationManager.instance.GetText("film_pays_" + AdManager.instance.m_type);
        Refresh();
        StartStep(Run(films, sceneTime, isForced));
    }

    public void OnLeaveClick() => End(AdEnding.Left);

    protected override void OnCreate() => instance = this;

    protected override void Update() => Refresh();

    /// <summary>A film that goes with the scene was left.</summary>
    protected override void OnDestroy() => End(AdEnding.Left);

    Steps Run(IReadOnlyList<string> films, float sceneTime, bool isForced)
    {
        for (var i = 0; i < films.Count; i++)
        {
            countText.Value = films.Count > 1 ? $"{i + 1}/{films.Count}" : LocalizationManager.instance.GetText("film_sponsor");
            stage.DestroyChildren();
            Template.Get(films[i]).Build<AdScene>(stage).Begin(isForced);
            yield return Wait.RealSeconds(sceneTime);
        }
        End(AdEnding.Watched);
    }

    void Refresh()
    {
        var left = Math.Max(m_end - GameTime.RealNow, 0);
        var share = (float)(left / Math.Max(m_end - m_start, 1));
        secondsText.Value = Math.Ceiling(left).ToString(CultureInfo.InvariantCulture);
        timeRing.Fill = share;
        rewardBar.Fill = 1 - share;
    }

    void End(AdEnding ending)
    {
        var ended = m_ended;
        m_ended = null;
        Object.Destroy();
        ended?.Invoke(ending);
    }
}
