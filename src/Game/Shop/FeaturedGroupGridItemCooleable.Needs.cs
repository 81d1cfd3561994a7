namespace Quillfen;

/// <summary>The same in the shop's window.</summary>
public sealed partial class FeaturedGroupGridItemCooleable : Component
{
    public enum States
    {
        ACTIVE = 0,
        COOLDOWN = 1,
        DISABLED = 2,
    }

    public Callbacks<States> OnStateChange { get; } = new();
}
