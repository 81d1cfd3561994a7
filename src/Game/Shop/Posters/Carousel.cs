namespace Quillfen;

/// <summary>
/// A wall of posters, one for each offer. It turns by itself, from the last one on to the first, follows the finger, and rests for a while after every touch. What is
/// over is taken down.
/// </summary>
public sealed class Carousel : ScrollView
{
    /// <summary>Seconds before it first turns by itself.</summary>
    const float FIRST_DELAY = 2;

    /// <summary>The frames a second that the speed of the config is meant for.</summary>
    const float FRAME_RATE = 60;

    /// <summary>Shorter swipes leave it where it was.</summary>
    const float LEAST_SWIPE = 40;

    /// <summary>So much smaller are the posters beside the middle one, as if they hung further off.</summary>
    const float DISTANCE = 0.045f;

    /// <summary>Holds the posters side by side.</summary>
    public Grid gridLayout = null!;
    public Button leftArrow = null!;
    public Button rightArrow = null!;

    /// <summary>Gets a dot for each poster.</summary>
    public SceneObject dotsGridParent = null!;
    public Template gridDot = null!;
    public SKColor dotColor = SKColors.White;
    public SKColor restColor = SKColors.Gray;

    readonly HashSet<string> m_impressionTrackingCache = [];
    CarouselConfig m_config = new();
    List<ShopGridItem> m_carouselGridItems = [];
    List<ShopGridItem> m_shown = [];

    /// <summary>Hangs behind the last poster and looks like the first one, to which the wall goes on from there.</summary>
    ShopGridItem? m_tempGridItem;
    Step? m_turn;
    float m_placedFor = -1;
    int m_scrollPauseTime;
    int m_refreshTime;
    bool m_isInView;

    /// <summary>Place of the poster in the middle.</summary>
    public int currPosition { get; private set; }

    /// <summary>All posters, also those that are taken down.</summary>
    public IReadOnlyList<ShopGridItem> gridItems => m_carouselGridItems;

    public bool isScrolling => m_turn is { IsDone: false, IsStopped: false };

    /// <summary>How far the wall has moved, in posters.</summary>
    float position
    {
        get => -Content.Position.X / m_config.itemWidth;
        set => Content.Position = Content.Position with { X = -value * m_config.itemWidth };
    }

    bool isHeld => World.Current.Input.Pointer is { IsDown: true } pointer && Object.Holds(pointer.Target);

    public CarouselConfig GetConfig() => m_config;

    /// <summary>Hangs the posters up, once, in this order.</summary>
    public void Populate(List<ShopGridItem> items)
    {
        if (m_carouselGridItems.Count > 0)
            return;
        m_carouselGridItems = items;
        foreach (var item in items)
            item.Object.SetParent(gridLayout.Object);
        RefreshContent();
    }

    /// <summary>Takes down what is over, and hangs up what has come back. Answers whether there is anything to see.</summary>
    public bool RefreshContent()
    {
        var shown = m_carouselGridItems.FindAll(item => item.IsOnOffer());
        foreach (var item in m_carouselGridItems)
        {
            if (shown.Contains(item))
                item.EnableItem();
            else
                item.DisableItem();
        }
        if (!shown.SequenceEqual(m_shown))
            Hang(shown);
        return shown.Count > 0;
    }

    /// <summary>The player has come to look at it.</summary>
    public void OnImpression()
    {
        m_isInView = true;
        TrackFeaturedItemImpression();
    }

    public void OnDeselect()
    {
        m_isInView = false;
        m_impressionTrackingCache.Clear();
    }

    public void OnLeftClick() => TurnByHand(currPosition - 1);

    public void OnRightClick() => TurnByHand(currPosition + 1);

    /// <summary>A poster was pressed.</summary>
    public void OnItemClicked() => m_scrollPauseTime = TimeManager.instance.serverTime;

    /// <summary>Brings the poster with this button into view.</summary>
    public override void Show(SceneObject descendant)
    {
        if (m_shown.FindIndex(item => item.Object.Holds(descendant)) is >= 0 and var page)
            TurnByHand(page);
    }

    public override bool OnDragBegin(Pointer pointer)
    {
        if (m_shown.Count < 2 || !base.OnDragBegin(pointer))
            return false;
        StopTurn();
        return true;
    }

    public override void OnDragEnd(Pointer pointer)
    {
        base.OnDragEnd(pointer);
        var way = pointer.Moved.X;
        TurnByHand(currPosition - (MathF.Abs(way) < LEAST_SWIPE ? 0 : MathF.Sign(way)));
    }

    public override bool OnWheel(Vector2 steps)
    {
        var isMeant = m_shown.Count > 1 && MathF.Abs(steps.X) > MathF.Abs(steps.Y);
        if (isMeant && !isScrolling)
            TurnByHand(currPosition + MathF.Sign(steps.X));
        return isMeant;
    }

    public override bool OnKey(Key key) => false;

    protected override void OnCreate()
    {
        (Horizontal, Vertical, ShowsScrollbar) = (true, false, false);
        m_config = ConfigManager.instance.GetConfig<CarouselConfig>("config", "carousel") ?? m_config;
        gridLayout.CellSize = gridLayout.CellSize with { X = m_config.itemWidth };
        base.OnCreate();
    }

    protected override void OnEnable() => StartStep(TurnByItself());

    protected override void Update()
    {
        var now = TimeManager.instance.serverTime;
        if (now - m_scrollPauseTime >= m_config.interactionDelay)
            m_scrollPauseTime = 0;
        if (now == m_refreshTime || !m_isInView)
            return;
        m_refreshTime = now; // Nothing on a poster changes by itself but its countdown.
        foreach (var item in m_shown)
            item.Refresh();
    }

    protected override void LateUpdate()
    {
        base.LateUpdate();
        if (position != m_placedFor)
            Place();
    }

    Steps TurnByItself()
    {
        yield return Wait.Seconds(FIRST_DELAY);
        while (true)
        {
            if (m_isInView && m_scrollPauseTime == 0 && m_shown.Count > 1 && !isScrolling && !isHeld && !DialogManager.instance.HasActiveDialog())
                TurnTo(currPosition + 1);
            yield return Wait.Seconds(m_config.scrollDelay);
        }
    }

    void TurnByHand(int page)
    {
        OnItemClicked();
        StopTurn();
        if (m_shown.Count > 1)
            TurnTo(Math.Max(page, 0));
    }

    void TurnTo(int page) => m_turn = StartStep(Turn(page));

    void StopTurn() => m_turn?.Stop();

    /// <summary>Behind the last poster hangs the first one again, so nobody sees the wall jump back.</summary>
    Steps Turn(int page)
    {
        var speed = m_config.scrollSpeed * FRAME_RATE * (m_shown.Count - 1);
        while (position != page)
        {
            yield return Wait.Frame;
            position = Towards(position, page, speed * GameTime.Delta);
        }
        Arrive(page % m_shown.Count);
    }

    static float Towards(float from, float to, float step) => MathF.Abs(to - from) <= step ? to : from + (MathF.Sign(to - from) * step);

    void Arrive(int page)
    {
        currPosition = page;
        position = page;
        leftArrow.Interactable = page > 0;
        if (page == m_shown.Count - 1)
            HangFirstBehindLast(); // What it offers may have changed since the last round.
        for (var i = 0; i < dotsGridParent.Children.Count; i++)
            dotsGridParent.Children[i].GetComponent<Image>()!.Color = i == page ? dotColor : restColor;
        if (m_isInView)
            TrackFeaturedItemImpression();
    }

    /// <summary>The poster in the middle stays there, if it is still one of them.</summary>
    void Hang(List<ShopGridItem> items)
    {
        var current = m_shown.ElementAtOrDefault(currPosition);
        m_shown = items;
        StopTurn();
        HangFirstBehindLast();
        foreach (var extra in new[] { leftArrow.Object, rightArrow.Object, dotsGridParent })
            extra.SetActive(items.Count > 1);
        dotsGridParent.DestroyChildren();
        items.ForEach(_ => gridDot.Build(dotsGridParent));
        Arrive(current == null ? 0 : Math.Max(items.IndexOf(current), 0));
    }

    void HangFirstBehindLast()
    {
        if (m_tempGridItem != null)
            m_tempGridItem.Object.Destroy();
        if (m_shown.Count < 2)
            return;
        m_tempGridItem = m_shown[0].Copy(gridLayout.Object);
        m_tempGridItem.Object.GetOrCreateComponent<Group>().TakesPointer = false;
        m_placedFor = -1;
    }

    /// <summary>The posters come closer on their way to the middle.</summary>
    void Place()
    {
        m_placedFor = position;
        var posters = gridLayout.Object.Children.Where(poster => poster.ActiveSelf).ToArray();
        for (var i = 0; i < posters.Length; i++)
        {
            var aside = Math.Clamp(i - m_placedFor, -1, 1);
            posters[i].Scale = new(1 - (MathF.Abs(aside) * DISTANCE));
            posters[i].GetOrCreateComponent<OnePicture>().Enabled = position % 1 != 0;
            foreach (var figure in posters[i].GetComponentsInChildren<Figure>())
                figure.IsPaused = MathF.Abs(aside) == 1;
        }
    }

    void TrackFeaturedItemImpression()
    {
        if (m_shown.ElementAtOrDefault(currPosition) is { } item && m_impressionTrackingCache.Add(item.shopItemConfig.name))
            item.OnImpression();
    }
}
