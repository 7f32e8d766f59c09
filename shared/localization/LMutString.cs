namespace Corvane;

/// <summary>A text that can change. It listens to its sources, such as other texts, only while it has listeners itself.</summary>
public abstract class LMutString : LString
{
    List<ILStringListener>? _listeners;

    public bool subscribed => _listeners is { Count: > 0 };

    /// <summary>Adds a listener. A listener that is added twice is notified twice, and must be removed twice.</summary>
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

    /// <summary>Notifies all listeners. They may unsubscribe while this method runs.</summary>
    public void DispatchChanges()
    {
        foreach (var listener in _listeners?.ToArray() ?? [])
            listener.LstringChange();
    }

    /// <summary>Starts listening to the sources of this text, such as other texts that it contains. Called when the first listener is added.</summary>
    protected virtual void SubscribeInternal()
    {
    }

    protected virtual void UnsubscribeInternal()
    {
    }
}
