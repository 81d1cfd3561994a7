namespace Quillfen;

/// <summary>
/// The buttons of the features, in a column on each side of the candidate, or in a wide window on each side of the tabs. A feature adds its own by writing
/// the template of that name; the places are kept in the panel's template, and the config "HUDButtonsConfig" says what it waits for before the first ascension.
/// The candidate's page shows the panel once the first campaign has begun.
/// </summary>
public sealed class FeatureHUDButtonsPanel : Component
{
    const float REFRESH_INTERVAL = 1;

    /// <summary>A column with more buttons than FEW makes them as small as MANY would be, so that they don't cover what later candidates carry.</summary>
    const int FEW = 4;
    const int MANY = 6;

    /// <summary>Equal to null while there is none.</summary>
    public static FeatureHUDButtonsPanel instance { get; private set; } = null!;

    public SceneObject leftColumn = null!;
    public SceneObject rightColumn = null!;

    /// <summary>Names of the buttons from top to bottom. One without a template leaves no gap.</summary>
    public string[] left = [];
    public string[] right = [];

    readonly List<BaseFeatureButton> featureButtons = [];
    FeatureHUDButtonsPanelConfig? buttonsConfigs;
    readonly Interval m_refresh = new(REFRESH_INTERVAL);

    /// <summary>The wings of the bar below while the buttons stand there.</summary>
    SceneObject[] m_wings = [];

    public BaseFeatureButton? GetFeatureButton(Type buttonType) => featureButtons.Find(button => button != null && button.GetType() == buttonType);

    public void Refresh()
    {
        m_refresh.Restart();
        var isReady = GameManager.IsReady();
        foreach (var button in featureButtons.Where(button => button != null))
        {
            if (isReady)
                button.Refresh();
            if (!isReady || !MayShow(button.Object.Name))
                button.Disable();
        }
        var most = Math.Max(leftColumn.Children.Count(button => button.ActiveSelf), rightColumn.Children.Count(button => button.ActiveSelf));
        foreach (var column in new[] { leftColumn, rightColumn }.Select(side => side.GetComponent<FeatureColumn>()).OfType<FeatureColumn>())
            column.places = most > FEW ? Math.Max(most, MANY) : most;
    }

    protected override void OnCreate()
    {
        instance = this;
        buttonsConfigs = ConfigManager.instance.GetConfig<FeatureHUDButtonsPanelConfig>("config", "HUDButtonsConfig");
        AddButtons(left, leftColumn);
        AddButtons(right, rightColumn);
    }

    protected override void OnEnable()
    {
        ShowWings(true);
        Refresh();
    }

    protected override void OnDisable() => ShowWings(false);

    protected override void OnDestroy()
    {
        foreach (var wing in m_wings.Where(wing => wing != null))
            wing.DestroyChildren();
    }

    protected override void Update()
    {
        if (DialogGrid.instance != null && NavigationPanel.instance != null && DialogGrid.instance.isWide != m_wings.Length > 0)
            ChangePlaces(NavigationPanel.instance);
        if (m_refresh.IsOver())
            Refresh();
    }

    void ShowWings(bool value)
    {
        foreach (var wing in m_wings.Where(wing => wing != null))
            wing.SetActive(value);
    }

    void ChangePlaces(NavigationPanel bar)
    {
        var isBelow = m_wings.Length > 0;
        m_wings = isBelow ? [] : [bar.leftWing, bar.rightWing];
        ShowWings(true); // The last campaign's buttons may have left them hidden.
        foreach (var (column, wing) in new[] { (leftColumn, bar.leftWing), (rightColumn, bar.rightWing) })
        {
            foreach (var button in (isBelow ? wing : column).Children.ToArray())
                button.SetParent(isBelow ? column : wing);
        }
        Refresh(); // The columns have as many places as they have buttons now.
    }

    /// <summary>What the page itself has put into the column comes below them, so that they stay in their places when it comes and goes.</summary>
    void AddButtons(string[] names, SceneObject column)
    {
        var ofPage = column.Children.ToArray();
        foreach (var name in names.Where(Template.Exists))
        {
            var button = Template.Build(name, column, active: false).GetComponent<BaseFeatureButton>();
            if (button == null)
                Log.Warning($"The template {name} has no feature's button.");
            else
                featureButtons.Add(button);
        }
        foreach (var other in ofPage)
            other.SiblingIndex = column.Children.Count - 1;
    }

    /// <summary>Features open one by one before the first ascension. Without its config nothing is held back.</summary>
    bool MayShow(string name)
    {
        if (buttonsConfigs == null || GameManager.instance.gameMode != GameMode.Default || AscensionManager.instance.IsPostAscension())
            return true;
        var config = buttonsConfigs.buttonsConfig.FindLast(config => config.btnClassName == name);
        return config != null && PrerequisiteHelper.CheckPrerequisites(config.prereqs);
    }
}
