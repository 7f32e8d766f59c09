namespace Corvane.Gui;

/// <summary>Tells a long tap, which counts while the pointer is still down, from a short one.</summary>
/// <remarks>The pointer may wander meanwhile.</remarks>
public abstract class LongTapHandler : UIComponent, IPointerDown, IPointerUp
{
    float _tapTime = .5f;
    Routine _wait;

    /// <summary>From the next press on.</summary>
    public void SetTapTime(float seconds) => _tapTime = seconds;

    public virtual void OnPointerDown(PointerEvent e)
    {
        _wait.Stop();
        _wait = StartRoutine(WaitForLongTap());
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (!_wait.IsRunning)
            return;
        _wait.Stop();
        HandleShortTap();
    }

    protected virtual void HandleLongTap() { }

    protected virtual void HandleShortTap() { }

    IEnumerator<Wait> WaitForLongTap()
    {
        yield return Wait.Seconds(_tapTime);
        HandleLongTap();
    }
}
