namespace Quillfen;

/// <summary>Puts a dot on an item that a spell pays for, until the player first presses its button or the spell is over.</summary>
public sealed class FreeShopGridItemDotNotification : Component
{
    Button m_button = null!;

    /// <summary>To be called by a cell whenever its item became free or isn't any more.</summary>
    public static void Show(SceneObject place, Button button, bool isFree)
    {
        var dot = place.GetComponent<FreeShopGridItemDotNotification>();
        if (isFree)
            (dot ?? place.AddComponent<FreeShopGridItemDotNotification>()).Initialize(button);
        else if (dot != null)
            dot.Clear();
    }

    public void Initialize(Button button)
    {
        m_button = button;
        button.OnClick.Add(Clear);
        UIUtil.SetNotificationDotVisibility(Object, true);
    }

    public void Clear()
    {
        m_button.OnClick.Remove(Clear);
        UIUtil.SetNotificationDotVisibility(Object, false);
    }
}
