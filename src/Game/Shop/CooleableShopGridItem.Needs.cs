namespace Quillfen;

/// <summary>A free item of the shop that rests after each claim.</summary>
public sealed partial class CooleableShopGridItem : Component
{
    public enum States
    {
        ACTIVE = 0,
        COOLDOWN = 1,
        DISABLED = 2,
    }

    public Callbacks<States> OnStateChange { get; } = new();
}
