namespace Quillfen;

/// <summary>One tab. Its page is the one of the same place in the row; how it looks when chosen is its animator's business.</summary>
public sealed class NavigationGridItem : Component
{
    public Image icon = null!;
    public Text label = null!;
    public SceneObject button = null!;

    /// <summary>Where the tab's notification dot appears.</summary>
    public SceneObject redDot = null!;
    Animator? m_animator;

    public int index => Object.SiblingIndex;

    bool isChosen => DialogGrid.instance != null && DialogGrid.instance.GetSelectedIndex() == index;

    public void OnClick()
    {
        DialogGrid.instance.ShowIndex(index, !UIManager.isWeb, null);
        if (isChosen && DialogGrid.instance.GetSelectedDialog() is { } page)
            page.OnTabClick();
    }

    /// <summary>A locked tab is gone, and its page can't be reached.</summary>
    public void ToggleInteractibility(bool interactable)
    {
        button.SetActive(interactable);
        redDot.SetActive(interactable);
        if (interactable)
            DialogGrid.instance.UnblacklistIndex(index);
        else
            DialogGrid.instance.BlacklistIndex(index);
    }

    protected override void OnCreate() => m_animator = GetComponent<Animator>();

    protected override void Update()
    {
        if (m_animator != null)
            m_animator.SetBool("Selected", isChosen);
    }
}
