namespace Corvane;

/// <summary>It is locked while it has tokens. Who derives from it changes something with the first, and back with the last.</summary>
public class NestedLock : ILockable
{
    readonly List<LockInstance> _locks = [];

    public bool Locked => _locks.Count > 0;

    public LockInstance Lock()
    {
        var token = new LockInstance(this);
        _locks.Add(token);
        if (_locks.Count == 1)
            SetLocked(true);
        return token;
    }

    public void Unlock(LockInstance token)
    {
        _locks.Remove(token);
        if (_locks.Count == 0)
            SetLocked(false);
    }

    protected virtual void SetLocked(bool locked) { }
}
