namespace Corvane;

/// <summary>One lock. Disposing it releases that lock, once.</summary>
public sealed class LockInstance(ILockable lockable) : IDisposable
{
    ILockable? _lockable = lockable;

    public void Dispose()
    {
        var owner = _lockable;
        _lockable = null;
        owner?.Unlock(this);
    }
}
