namespace Corvane;

/// <summary>While it is locked, nothing in the group takes the pointer.</summary>
public sealed class CanvasLock(CanvasGroup canvasGroup) : ILockable
{
    int _locks;

    public bool Locked => _locks > 0;

    public LockInstance Lock()
    {
        if (_locks++ == 0)
            canvasGroup.TakesPointers = false;
        return new(this);
    }

    public void Unlock(LockInstance token)
    {
        if (--_locks <= 0)
            canvasGroup.TakesPointers = true;
    }
}
