/*
 * Forwards pointer events to optional handlers while no lock is held, and checks this anew at each
 * event, so a lock taken between press and release holds back the release.
 */
namespace Corvane.Gui;

/// <summary>Passes presses, clicks and releases on, unless it is locked.</summary>
public sealed class SimpleTapHandler : UIComponent, IPointerDown, IPointerClick, IPointerUp, ILockable
{
    int _locks;

    public Action? onDownHandler { get; set; }
    public Action? onTapHandler { get; set; }
    public Action? onUpHandler { get; set; }

    public bool Locked => _locks > 0;

    public LockInstance Lock()
    {
        _locks++;
        return new(this);
    }

    /// <summary>
    /// Locks are counted: after two calls of Lock, one Unlock leaves 1, so the handler stays
    /// locked.
    /// </summary>
    public void Unlock(LockInstance token) => _locks = Math.Max(0, _locks - 1);

    public void TryInvoke(Action? callback)
    {
        if (!Locked)
            callback?.Invoke();
    }

    public void OnPointerDown(PointerEvent e) => TryInvoke(onDownHandler);

    public void OnPointerClick(PointerEvent e) => TryInvoke(onTapHandler);

    public void OnPointerUp(PointerEvent e) => TryInvoke(onUpHandler);
}
