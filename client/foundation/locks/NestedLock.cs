namespace Corvane;

/// <summary>A lock that counts its tokens. Who derives from it changes something with the first, and back with the last.</summary>
public class NestedLock : ILockable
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

    protected virtual void SetLocked(bool locked) { }
}
