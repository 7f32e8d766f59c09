namespace Corvane;

/// <summary>An object that ignores the player's clicks while it is locked, for example during an operation.</summary>
public interface ILockable
{
    bool Locked { get; }

    /// <summary>Locks the object until the result is disposed. Several locks can exist at the same time.</summary>
    LockInstance Lock();

    /// <summary>Removes a lock. Only called by <see cref="LockInstance.Dispose"/>.</summary>
    void Unlock(LockInstance token);
}
