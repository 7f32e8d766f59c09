namespace Corvane;

/// <summary>A lock that several callers can hold at the same time. It stays locked until the last of them releases it.</summary>
/// <param name="changed">Called with true for the first lock, and with false after the last one.</param>
public class NestedLock(Action<bool>? changed = null) : ILockable
{
    readonly List<LockInstance> _locks = [];

    public bool Locked => _locks.Count > 0;

    public LockInstance Lock()
    {
        var token = new LockInstance(this);
        _locks.Add(token);
        if (_locks.Count == 1)
            changed?.Invoke(true);
        return token;
    }

    public void Unlock(LockInstance token)
    {
        _locks.Remove(token);
        if (_locks.Count == 0)
            changed?.Invoke(false);
    }
}
