namespace Corvane;

/// <summary>A text that can change. It follows its own sources only while somebody listens to it.</summary>
public abstract class LMutString : LString
{
    List<ILStringListener>? _listeners;

    public bool subscribed => _listeners is { Count: > 0 };

    /// <summary>A listener that subscribes twice is told twice, and must leave twice.</summary>
    public override void Subscribe(ILStringListener listener)
    {
        _listeners ??= [];
        if (_listeners.Count == 0)
            SubscribeInternal();
        _listeners.Add(listener);
    }

    public override void Unsubscribe(ILStringListener listener)
    {
        if (_listeners != null && _listeners.Remove(listener) && _listeners.Count == 0)
            UnsubscribeInternal();
    }

    /// <summary>Listeners may leave while they are told.</summary>
    public void DispatchChanges()
    {
        foreach (var listener in _listeners?.ToArray() ?? [])
            listener.LstringChange();
    }

    /// <summary>Starts to follow the sources.</summary>
    protected virtual void SubscribeInternal()
    {
    }

    protected virtual void UnsubscribeInternal()
    {
    }
}
