namespace Corvane;

/// <summary>Counts locks. Derived classes override <see cref="SetLocked"/>, which is called for the first lock and after the last one.</summary>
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
