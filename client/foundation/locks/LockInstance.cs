namespace Corvane;

/// <summary>One lock. Disposing it releases that lock, once.</summary>
public sealed class LockInstance(ILockable lockable) : IDisposable
{
    ILockable? _lockable = lockable;

#if DEBUG
    /// <summary>Tells whoever looks with a debugger why a click does nothing.</summary>
    public System.Diagnostics.StackTrace Taker { get; } = new(skipFrames: 1);
#endif

    public void Dispose()
    {
        var owner = _lockable;
        _lockable = null;
        owner?.Unlock(this);
    }
}
