namespace Corvane;

/// <summary>While it is locked, the button can't be pressed.</summary>
public sealed class ButtonLock(Control button) : ILockable
{
    int _locks;

    public bool Locked => _locks > 0;

    public LockInstance Lock()
    {
        if (_locks++ == 0)
            button.Interactable = false;
        return new(this);
    }

    public void Unlock(LockInstance token)
    {
        if (--_locks <= 0)
            button.Interactable = true;
    }
}
