/*
 * Routes press, click and release through TryInvoke, which reads the lock anew for each event, so
 * a lock taken during a press also silences the release.
 */
namespace Corvane.Gui;

/// <summary>Calls methods when its object is pressed, clicked or released. Does nothing while it is locked.</summary>
public sealed class SimpleTapHandler : UIComponent, IPointerDown, IPointerClick, IPointerUp, ILockable
{
    readonly NestedLock _lock = new();

    public Action? onDownHandler { get; set; }
    public Action? onTapHandler { get; set; }
    public Action? onUpHandler { get; set; }

    public bool Locked => _lock.Locked;

    public LockInstance Lock() => _lock.Lock();

    public void Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>
    /// Runs the callback at once or drops it: a call made while locked is not repeated after
    /// Unlock. A null callback is ignored.
    /// </summary>
    public void TryInvoke(Action? callback)
    {
        if (!Locked)
            callback?.Invoke();
    }

    public void OnPointerDown(PointerEvent e) => TryInvoke(onDownHandler);

    public void OnPointerClick(PointerEvent e) => TryInvoke(onTapHandler);

    public void OnPointerUp(PointerEvent e) => TryInvoke(onUpHandler);
}
