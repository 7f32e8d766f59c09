namespace Corvane;

/// <summary>Passes events between parts of the client that don't know each other.</summary>
/// <remarks>
/// Changes of the profile aren't reported here, because each module has its own event for them.
/// Only for the main thread. All subscriptions end when the game restarts.
/// </remarks>
public sealed class EventManager
{
    readonly Dictionary<Type, Delegate?> _handlersByType = [];

    readonly Dictionary<Type, IEvent> _dispatchedOnceByType = [];

    readonly Dictionary<Type, TaskCompletionSource<IEvent>> _tksByType = [];

    public delegate void Handler<in T>(T data) where T : IEvent;

    /// <summary>An event. Usually a small record, nested in the class that dispatches it.</summary>
    public interface IEvent;

    public static EventManager Instance => Singleton<EventManager>.Instance;

    /// <summary>Subscribes to an event.</summary>
    /// <param name="handler">Called for each event. Also called immediately if one was dispatched with <see cref="DispatchOnce"/>.</param>
    /// <param name="ensureOnce">Whether to remove earlier subscriptions of the same handler.</param>
    /// <returns>An action that ends the subscription.</returns>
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

    /// <summary>Removes a handler. If it was added several times, only one of its subscriptions ends.</summary>
    public void RemoveHandler<T>(Handler<T> handler) where T : IEvent
    {
        if (_handlersByType.TryGetValue(typeof(T), out var handlers))
            _handlersByType[typeof(T)] = Delegate.Remove(handlers, handler);
    }

    /// <summary>Calls all handlers of an event. If one of them throws, those after it aren't called.</summary>
    public void Dispatch<T>(T data) where T : IEvent
    {
        ((Handler<T>?)_handlersByType.GetValueOrDefault(typeof(T)))?.Invoke(data);
        // The entry is removed first, because the waiting code may immediately wait for the next event.
        if (_tksByType.Remove(typeof(T), out var wait))
            wait.TrySetResult(data);
    }

    /// <summary>Dispatches an event that happens once per run, such as the end of loading. Later calls do nothing; later subscribers also receive it.</summary>
    public void DispatchOnce<T>(T data) where T : IEvent
    {
        if (_dispatchedOnceByType.ContainsKey(typeof(T)))
            return;
        Dispatch(data);
        _dispatchedOnceByType[typeof(T)] = data;
    }

    /// <summary>Waits for the next event of this type. Completes immediately if one was dispatched with <see cref="DispatchOnce"/>.</summary>
    public async Task<T> Wait<T>() where T : IEvent
    {
        if (_dispatchedOnceByType.TryGetValue(typeof(T), out var data))
            return (T)data;
        if (!_tksByType.TryGetValue(typeof(T), out var wait))
            _tksByType[typeof(T)] = wait = new();
        return (T)await wait.Task;
    }

    /// <summary>Removes all subscriptions and stored events. Code that waits for an event receives an <see cref="EventCanceledException"/>.</summary>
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
