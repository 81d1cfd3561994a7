namespace Bandwagon.Engine;

public enum SwipeDirection
{
    None = 0,
    Left = 1,
    Right = 2,
    Up = 3,
    Down = 4,
}

/// <summary>A movement of the pressed pointer.</summary>
/// <param name="Length">In stage units, from the press on.</param>
/// <param name="Target">The topmost object where it began.</param>
public readonly record struct Swipe(SwipeDirection Direction, float Length, SceneObject? Target)
{
    internal static Swipe Of(Pointer pointer)
    {
        var direction = pointer.IsSideways
            ? (pointer.Moved.X < 0 ? SwipeDirection.Left : SwipeDirection.Right)
            : (pointer.Moved.Y < 0 ? SwipeDirection.Up : SwipeDirection.Down);
        return new Swipe(direction, pointer.Moved.Length(), pointer.Target);
    }
}
