namespace Corvane;

/// <summary>
/// Parts of the client that don't know each other tell each other here what happened. Changes of the profile aren't
/// told here: each module has its own event.
/// </summary>
/// <remarks>For the main thread. A restart of the game clears it, so everybody subscribes again.</remarks>
public sealed class EventManager
{
    readonly Dictionary<Type, Delegate?> _handlersByType = [];

    /// <summary>What was dispatched once, for those who come later.</summary>
    readonly Dictionary<Type, IEvent> _dispatchedOnceByType = [];

    readonly Dictionary<Type, TaskCompletionSource<IEvent>> _tksByType = [];

    public delegate void Handler<in T>(T data) where T : IEvent;

    /// <summary>Something that happened: a small record, nested in the class that dispatches it.</summary>
    public interface IEvent;

    public static EventManager Instance => Singleton<EventManager>.Instance;

    /// <param name="handler">Called at once if such an event was dispatched with <see cref="DispatchOnce"/>.</param>
    /// <param name="ensureOnce">Drops earlier subscriptions of the same handler.</param>
    /// <returns>Ends the subscription.</returns>
    public Action AddHandler<T>(Handler<T> handler, bool ensureOnce = false) where T : IEvent
    {
        var handlers = _handlersByType.GetValueOrDefault(typeof(T));
        if (ensureOnce)
            handlers = Delegate.RemoveAll(handlers, handler);
        _handlersByType[typeof(T)] = Delegate.Combine(handlers, handler);
        if (_dispatchedOnceByType.TryGetValue(typeof(T), out var data))
            handler((T)data);
        return () => RemoveHandler(handler);
    }

    /// <summary>Drops the handler's last subscription.</summary>
    public void RemoveHandler<T>(Handler<T> handler) where T : IEvent
    {
        if (_handlersByType.TryGetValue(typeof(T), out var handlers))
            _handlersByType[typeof(T)] = Delegate.Remove(handlers, handler);
    }

    /// <summary>Reaches those who were subscribed when it began. A handler that fails ends it.</summary>
    public void Dispatch<T>(T data) where T : IEvent
    {
        ((Handler<T>?)_handlersByType.GetValueOrDefault(typeof(T)))?.Invoke(data);
        // First removed: whoever waited may at once wait for the next one.
        if (_tksByType.Remove(typeof(T), out var wait))
            wait.TrySetResult(data);
    }

    /// <summary>For milestones: later calls do nothing, and later subscribers still get it.</summary>
    public void DispatchOnce<T>(T data) where T : IEvent
    {
        if (_dispatchedOnceByType.ContainsKey(typeof(T)))
            return;
        Dispatch(data);
        _dispatchedOnceByType[typeof(T)] = data;
    }

    /// <summary>The next event of that kind, or the one that was dispatched once.</summary>
    public async Task<T> Wait<T>() where T : IEvent
    {
        if (_dispatchedOnceByType.TryGetValue(typeof(T), out var data))
            return (T)data;
        if (!_tksByType.TryGetValue(typeof(T), out var wait))
            _tksByType[typeof(T)] = wait = new();
        return (T)await wait.Task;
    }

    /// <summary>Forgets everything. Those who wait get an <see cref="EventCanceledException"/>.</summary>
    public void Clear()
    {
        _handlersByType.Clear();
        _dispatchedOnceByType.Clear();
        var waits = _tksByType.ToArray();
        _tksByType.Clear();
        foreach (var (type, wait) in waits)
            wait.TrySetException(new EventCanceledException(type));
    }
}
