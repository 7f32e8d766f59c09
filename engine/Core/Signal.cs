namespace Engine;

/// <summary>Something that happens now and then. Who follows it gets the undo: <c>Own(App.Window.Resized.Follow(Arrange))</c>.</summary>
public sealed class Signal
{
    Action? _followers;

    /// <returns>Ends it.</returns>
    public Action Follow(Action follower)
    {
        _followers += follower;
        return () => _followers -= follower;
    }

    /// <summary>Reaches those who follow when it begins. One that fails is logged, and the others are called.</summary>
    public void Raise()
    {
        foreach (var follower in Delegate.EnumerateInvocationList(_followers))
            Guard.Run(follower);
    }

    public void Clear() => _followers = null;
}
