namespace Bandwagon.Engine;

/// <summary>
/// Callbacks in the order added, none twice (same receiver and method). Raising runs over a snapshot, so a callback may add and remove;
/// one that fails is logged and the next one still runs. A method of a scene object or component is forgotten with it, so none of them has to
/// take it back.
/// </summary>
public class CallbackList<TDelegate> where TDelegate : Delegate
{
    private TDelegate[] _callbacks = [];

    public int Count => _callbacks.Length;

    public void Add(TDelegate callback)
    {
        if (Array.IndexOf(_callbacks, callback) < 0)
            _callbacks = [.. _callbacks.Where(c => !IsOrphaned(c)), callback];
    }

    public void Remove(TDelegate callback) => _callbacks = Array.FindAll(_callbacks, c => !c.Equals(callback));

    public void Clear() => _callbacks = [];

    protected void Each(Action<TDelegate> call)
    {
        foreach (var callback in _callbacks)
        {
            if (IsOrphaned(callback))
            {
                Remove(callback);
                continue;
            }
            try
            {
                call(callback);
            }
            catch (Exception e)
            {
                Log.Exception(e, $"{callback.Method.DeclaringType?.Name}.{callback.Method.Name}");
            }
        }
    }

    private static bool IsOrphaned(TDelegate callback) => callback.Target is EngineObject { IsDestroyed: true };
}

public sealed class Callbacks : CallbackList<Action>
{
    public void Raise() => Each(c => c());
}

public sealed class Callbacks<T> : CallbackList<Action<T>>
{
    public void Raise(T value) => Each(c => c(value));
}

public sealed class Callbacks<T1, T2> : CallbackList<Action<T1, T2>>
{
    public void Raise(T1 first, T2 second) => Each(c => c(first, second));
}

public sealed class Callbacks<T1, T2, T3> : CallbackList<Action<T1, T2, T3>>
{
    public void Raise(T1 first, T2 second, T3 third) => Each(c => c(first, second, third));
}
