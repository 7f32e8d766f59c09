namespace Engine;

/// <summary>A <see cref="Signal"/> that passes a value to its handlers.</summary>
public sealed class Signal<T>
{
    Action<T>? _followers;

    /// <inheritdoc cref="Signal.Follow"/>
    public Action Follow(Action<T> follower)
    {
        _followers += follower;
        return () => _followers -= follower;
    }

    /// <inheritdoc cref="Signal.Raise"/>
    public void Raise(T what)
    {
        foreach (var follower in Delegate.EnumerateInvocationList(_followers))
            Guard.Run(follower, what);
    }

    public void Clear() => _followers = null;
}
