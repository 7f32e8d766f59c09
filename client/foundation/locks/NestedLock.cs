namespace Corvane;

/// <summary>A lock that counts its tokens: what it locks changes with the first and changes back with the last.</summary>
public abstract class NestedLock : ILockable
{
    int _locks;

    public bool Locked => _locks > 0;

    public LockInstance Lock()
    {
        if (_locks++ == 0)
            SetLocked(true);
        return new(this);
    }

    public void Unlock(LockInstance token)
    {
        if (--_locks == 0)
            SetLocked(false);
    }

    protected abstract void SetLocked(bool locked);
}
