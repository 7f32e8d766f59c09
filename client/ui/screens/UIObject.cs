namespace Corvane.Gui;

/// <summary>A part of the UI that can be locked and can have several states. All screens derive from this class.</summary>
public partial class UIObject : UIAnimationPlayer, ILockable
{
    readonly NestedLock _lock;

    public UIObject() => _lock = new(SetLocked);

    public bool Locked => _lock.Locked;

    /// <summary>Fades in or out all parts of an object that have an <see cref="IAnimationProvider"/>.</summary>
    /// <param name="force">Whether the animation starts completely hidden or visible, regardless of the current opacity.</param>
    /// <returns>How long the caller should wait for the animations, in seconds.</returns>
    public static float Fade(SceneObject target, bool fadeIn, bool force)
    {
        float longest = 0;
        foreach (var part in target.AllBelow<IAnimationProvider>())
            longest = MathF.Max(longest, part.Fade(fadeIn, force));
        return longest;
    }

    /// <summary>Makes the object and everything in it ignore the pointer until all locks are released. Drags that have already begun go on.</summary>
    public LockInstance Lock() => _lock.Lock();

    public void Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>Called when the object is locked, but not for further locks.</summary>
    protected virtual void LockInternal() { }

    /// <summary>Called when the last lock is released.</summary>
    protected virtual void UnlockInternal() { }

    void SetLocked(bool locked)
    {
        // The last lock may be released after the object was destroyed.
        if (locked || !IsDestroyed)
            Object.GetOrAdd<CanvasGroup>().TakesPointers = !locked;
        if (locked)
            LockInternal();
        else
            UnlockInternal();
    }
}
