namespace Engine;

/// <summary>An event. Subscribing returns an action that unsubscribes, which a component can own: <c>Own(App.Window.Resized.Follow(Arrange))</c>.</summary>
public sealed class Signal
{
    Action? _followers;

    /// <summary>Subscribes a handler.</summary>
    /// <returns>An action that unsubscribes the handler.</returns>
    public Action Follow(Action follower)
    {
        _followers += follower;
        return () => _followers -= follower;
    }

    /// <summary>Calls all handlers that are subscribed now. If one of them throws, the exception is logged and the others are still called.</summary>
    public void Raise()
    {
        foreach (var follower in Delegate.EnumerateInvocationList(_followers))
            Guard.Run(follower);
    }

    public void Clear() => _followers = null;
}
