using System.Globalization;

namespace Quillfen;

/// <summary>
/// The way through the offices: the one that is held, the funds for the next, and a rail of seats with a light that creeps along as the funds grow. After a won
/// election the new office is announced, and the rail slides on by one seat.
/// </summary>
public sealed class CandidateProgressPanel : Component
{
    public const float ONE_THIRD = 33;
    public const float TWO_THIRDS = 66;
    const float MOVE_TIME = 0.2f;
    const float MOVE_WAIT = 0.4f;
    const float SLIDE_TIME = 0.3f;
    const float SLIDE_WAIT = 0.5f;
    const float INFO_TIME = 1.6f;

    /// <summary>Seconds that a letter of the new office falls.</summary>
    const float FALL_TIME = 0.45f;

    /// <summary>Announces the new office.</summary>
    public SceneObject infoPanel = null!;
    public Text infoHeader = null!;
    public Letters infoSeatText = null!;

    /// <summary>What the last letter stirs up.</summary>
    public ParticleSystem infoLanding = null!;

    /// <summary>The office that is held, and the one that is at stake.</summary>
    public Text currentSeatText = null!;
    public Text nextSeatText = null!;
    public SceneObject progressBar = null!;
    public SceneObject gridLayout = null!;
    public Template gridItem = null!;

    /// <summary>Width of a seat.</summary>
    public float cellWidth = 74;

    /// <summary>How far above its place the bar waits while the new office is announced.</summary>
    public float hideOffset = 200;
    public int numGridItems = 7;

    readonly Dictionary<int, CandidateProgressGridItem> m_gridItems = [];
    bool m_animatingLevelUp;
    Vector2 m_progressBarOriginalPosition;
    int m_lastUpdateLevel;
    float m_lastUpdateProgressPercent;
    int m_firstGridItemLevel;
    int m_lastGridItemLevel;

    static CandidateManager candidates => CandidateManager.instance;

    public void Populate()
    {
        var (level, percent) = (candidates.GetCandidateLevel(), candidates.electionProgressPercent);
        ShowSeats(level);
        gridLayout.DestroyChildren();
        m_gridItems.Clear();
        m_firstGridItemLevel = Math.Max(0, level - numGridItems / 2);
        m_lastGridItemLevel = m_firstGridItemLevel + numGridItems - 1;
        for (var seat = m_firstGridItemLevel; seat <= m_lastGridItemLevel; seat++)
            AddGridItem(seat);
        RefreshHighlightState(level, percent);
        gridLayout.Position = gridLayout.Position with { X = 0 };
        Remember(level, percent);
    }

    public void AddGridItem(int level)
    {
        if (m_gridItems.ContainsKey(level))
        {
            Log.Warning("CandidateProgressGridItem has already been created for level " + level.ToString(CultureInfo.InvariantCulture));
            return;
        }
        var item = gridItem.Build<CandidateProgressGridItem>(gridLayout);
        item.Object.Position = new((level - m_firstGridItemLevel) * cellWidth, 0);
        item.Populate(level, CandidateProgressGridItem.HighlightState.None);
        item.SetCurrentLevel(candidates.GetCandidateLevel());
        m_gridItems[level] = item;
    }

    /// <summary>The light stands on the office that is held, then on its way, then before the next one.</summary>
    public void RefreshHighlightState(int currentLevel, float progressPercent)
    {
        foreach (var item in m_gridItems.Values)
            item.SetCurrentLevel(currentLevel);
        for (var level = Math.Max(0, currentLevel - 1); level <= currentLevel + 1; level++)
        {
            if (m_gridItems.TryGetValue(level, out var item))
                item.SetHighlightState(GetHighlightState(level - currentLevel, progressPercent));
            else
                Log.Warning("CandidateProgressGridItem missing for level " + level.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Announces the office that was won just now, unless it was won before, and lets the rail slide.</summary>
    public Steps AnimateLevelUp(bool ignoreFullAnimation)
    {
        m_animatingLevelUp = true;
        var level = candidates.GetCandidateLevel() + 1;
        if (!ignoreFullAnimation)
        {
            yield return StartStep(AnimateProgressBarOut());
            infoHeader.Value = LocalizationManager.instance.GetText(GetHeaderKey()).ToUpperInvariant();
            infoSeatText.Value = candidates.GetSeatNameLocalized(level).ToUpperInvariant();
            yield return StartStep(AnimateInfoPanelIn());
            yield return Wait.RealSeconds(INFO_TIME);
            yield return StartStep(AnimateInfoPanelOut());
        }
        ShowSeats(level);
        if (!ignoreFullAnimation)
            yield return StartStep(AnimateProgressBarIn());
        StartStep(AnimateGrid());
        Remember(level, 0);
        m_animatingLevelUp = false;
    }

    public Steps AnimateProgressBarOut() => Move(progressBar, m_progressBarOriginalPosition - new Vector2(0, hideOffset));

    /// <summary>The letters fall by themselves when they appear. All of them are to be read.</summary>
    public Steps AnimateInfoPanelIn()
    {
        infoPanel.SetActive(true);
        yield return Wait.RealSeconds(FALL_TIME + infoSeatText.Value.Length * infoSeatText.Gap);
        infoLanding.Play();
    }

    public Steps AnimateInfoPanelOut()
    {
        infoPanel.ScaleTo(0, MOVE_TIME, Ease.InBack).OnDone(() =>
        {
            infoPanel.SetActive(false);
            infoPanel.Scale = Vector2.One;
        });
        yield return Wait.RealSeconds(MOVE_WAIT);
    }

    public Steps AnimateProgressBarIn() => Move(progressBar, m_progressBarOriginalPosition);

    /// <summary>The rail of seats goes on by one, once the candidate has reached its middle.</summary>
    public Steps AnimateGrid()
    {
        var level = candidates.GetCandidateLevel() + 1;
        if (m_firstGridItemLevel > 1 || level > numGridItems / 2)
        {
            m_lastGridItemLevel++;
            AddGridItem(m_lastGridItemLevel);
            yield return Wait.Frame;
            var first = Math.Max(0, level - numGridItems / 2) - m_firstGridItemLevel;
            gridLayout.MoveTo(gridLayout.Position with { X = -first * cellWidth }, SLIDE_TIME, Ease.InExpo);
            yield return Wait.RealSeconds(SLIDE_WAIT);
        }
        RefreshHighlightState(level, 0);
    }

    protected override void OnCreate()
    {
        m_progressBarOriginalPosition = progressBar.Position;
        infoPanel.SetActive(false);
    }

    protected override void Update()
    {
        if (m_animatingLevelUp || !GameManager.IsReady())
            return;
        var (level, percent) = (candidates.GetCandidateLevel(), candidates.electionProgressPercent);
        if (level == m_lastUpdateLevel && (HasCrossed(ONE_THIRD, percent) || HasCrossed(TWO_THIRDS, percent)))
            RefreshHighlightState(level, percent);
        Remember(level, percent);
    }

    static CandidateProgressGridItem.HighlightState GetHighlightState(int distance, float percent) => distance switch
    {
        0 when percent < ONE_THIRD => CandidateProgressGridItem.HighlightState.Center,
        0 when percent < TWO_THIRDS => CandidateProgressGridItem.HighlightState.Right,
        1 when percent >= TWO_THIRDS => CandidateProgressGridItem.HighlightState.Left,
        _ => CandidateProgressGridItem.HighlightState.None,
    };

    static string GetHeaderKey()
    {
        const string Key = "candidate_info_header_elected";
        return GameManager.instance.gameMode == GameMode.UserEvent && UserEventManager.instance.HasActivatedEvent()
            ? Key + "_" + UserEventManager.instance.GetActivatedTemplateName()
            : Key;
    }

    bool HasCrossed(float threshold, float percent) => percent >= threshold && m_lastUpdateProgressPercent < threshold;

    void Remember(int level, float percent) => (m_lastUpdateLevel, m_lastUpdateProgressPercent) = (level, percent);

    void ShowSeats(int level)
    {
        currentSeatText.Value = candidates.GetSeatNameLocalized(level);
        nextSeatText.Value = candidates.GetSeatNameLocalized(level + 1).ToUpperInvariant();
    }

    static Steps Move(SceneObject o, Vector2 position)
    {
        o.MoveTo(position, MOVE_TIME, Ease.InExpo);
        yield return Wait.RealSeconds(MOVE_WAIT);
    }
}
