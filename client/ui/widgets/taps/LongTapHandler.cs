namespace Corvane.Gui;

/// <summary>A base class that distinguishes long taps from short ones. A long tap is handled while the pointer is still pressed.</summary>
/// <remarks>The pointer may move during the tap. But if it begins to scroll a list, this counts as the release.</remarks>
public abstract class LongTapHandler : UIComponent, IPointerDown, IPointerUp
{
    float _tapTime = .5f, _currentTapTime;

    /// <summary>Waits for the current tap to become long. Runs until the tap has been handled or cancelled.</summary>
    Routine _wait;

    /// <summary>Sets the minimum duration of a long tap, in seconds. Applies from the next press.</summary>
    public void SetTapTime(float seconds) => _tapTime = seconds;

    public virtual void OnPointerDown(PointerEvent e)
    {
        _wait.Stop();
        _currentTapTime = _tapTime;
        _wait = StartRoutine(WaitForLongTap(pressedAt: App.Pointers.Now));
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (!_wait.IsRunning)
            return;
        _wait.Stop();
        // After a slow frame, the routine may not have noticed yet that the tap is long.
        if (e.PressTime < _currentTapTime)
            HandleShortTap();
        else
            HandleLongTap();
    }

    protected void CancelTap() => _wait.Stop();

    protected virtual void HandleLongTap() { }

    protected virtual void HandleShortTap() { }

    /// <param name="pressedAt">The time of the press. After a slow frame, it is earlier than <see cref="Clock.Now"/>, the time of the frame.</param>
    IEnumerator<Wait> WaitForLongTap(double pressedAt)
    {
        // Wait for at least one frame, because after a slow frame, the release of a short tap may not have been handled yet.
        do
            yield return Wait.NextFrame;
        while (App.Clock.Now < pressedAt + _currentTapTime);
        HandleLongTap();
    }
}
