namespace Bandwagon.Engine;

/// <summary>What people do with pointer and keys, given out to the objects of the stage at the start of each frame.</summary>
public sealed class InputSystem
{
    private readonly Queue<InputEvent> _events = new();

    /// <summary>Adds an event for the next frame.</summary>
    public void Post(InputEvent e) => _events.Enqueue(e);

    internal void Dispatch()
    {
        while (_events.TryDequeue(out _))
        {
        }
    }
}
