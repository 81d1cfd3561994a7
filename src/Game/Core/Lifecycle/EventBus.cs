namespace Quillfen;

public delegate void EventCallback();

/// <summary>A handful of global moments by name, for those who watch the game from outside, such as the automated player.</summary>
public sealed class EventBus
{
    readonly Dictionary<string, List<EventCallback>> map = [];

    public static EventBus instance { get; } = new();

    public void AddListener(string eventName, EventCallback callback)
    {
        if (!map.TryGetValue(eventName, out var callbacks))
            map[eventName] = callbacks = [];
        if (!callbacks.Contains(callback))
            callbacks.Add(callback);
    }

    public void RemoveListener(string eventName, EventCallback callback)
    {
        if (map.TryGetValue(eventName, out var callbacks))
            callbacks.Remove(callback);
    }

    /// <summary>Calls the listeners in the order added; one that is added or removed meanwhile counts from the next time on.</summary>
    public void DispatchEvent(string eventName)
    {
        if (!map.TryGetValue(eventName, out var callbacks))
            return;
        foreach (var callback in callbacks.ToArray())
            callback();
    }
}

public static class StandardEventKeys
{
    public const string GAME_INITIALIZED = "Standard.GAME_INITIALIZED";
}
