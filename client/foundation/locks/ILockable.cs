namespace Corvane;

/// <summary>Something that ignores the player while an operation on it runs.</summary>
public interface ILockable
{
    bool Locked { get; }

    /// <summary>Locks nest: it stays locked while any of its tokens is undisposed.</summary>
    LockInstance Lock();

    /// <summary>For the token.</summary>
    void Unlock(LockInstance token);
}
