namespace Corvane.Gui;

/// <summary>Tells a long tap, which counts while the pointer is still down, from a short one.</summary>
/// <remarks>The pointer may wander meanwhile.</remarks>
public abstract class LongTapHandler : UIComponent, IPointerDown, IPointerUp
{
    float _tapTime = .5f, _longTime;
    Routine _wait;

    /// <summary>Changes how long a press must last. It counts from the next press on.</summary>
    public void SetTapTime(float seconds) => _tapTime = seconds;

    public virtual void OnPointerDown(PointerEvent e)
    {
        _wait.Stop();
        _longTime = _tapTime;
        _wait = StartRoutine(WaitForLongTap(App.Pointers.Now + _longTime));
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (!_wait.IsRunning)
            return;
        _wait.Stop();
        // The last frame may have been a while ago.
        if (e.PressTime < _longTime)
            HandleShortTap();
        else
            HandleLongTap();
    }

    protected virtual void HandleLongTap() { }

    protected virtual void HandleShortTap() { }

    IEnumerator<Wait> WaitForLongTap(double end)
    {
        // A slow frame brings the press late, and in a moment perhaps its end.
        do
            yield return Wait.NextFrame;
        while (App.Clock.Now < end);
        HandleLongTap();
    }
}
