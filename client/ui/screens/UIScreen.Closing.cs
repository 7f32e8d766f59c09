namespace Corvane.Gui;

// Closes the screen. First, the screen is locked. When it is its turn, the controller removes it from the stack and calls OnClose, which hides it.
public abstract partial class UIScreen
{
    Timer? _closeTimer;

    /// <summary>Whether the player has clicked outside the screen to close it. <see cref="ScreenController.ScreenClose"/> reports this.</summary>
    bool _outsideClick;

    /// <summary>Whether the screen is closing, or waits for its turn, because of <see cref="Close"/> or a click outside.</summary>
    internal bool IsLeaving { get; private set; }

    /// <summary>Closes the screen after other screens have finished opening or closing, if it is the top screen at that time.</summary>
    public virtual void Close() => LockAndClose().Forget();

    /// <summary>Closes the screen at a moment of game time if it is the top one then. Null cancels this.</summary>
    protected void CloseAt(Timestamp? time) => Timer.SetTimeout(ref _closeTimer, Close, time);

    /// <summary>Called for a click outside, or for the back key if there is no close button. By default, closes the screen unless it is modal.</summary>
    public virtual void OutsideClick()
    {
        if (this is IModalScreen)
            return;
        // Stays true until the screen opens again, because some screens first finish an animation when Close is called.
        _outsideClick = true;
        Close();
    }

    /// <summary>Closes the screen because the player has clicked something else. Returns false if it stays open because it is locked or covered.</summary>
    public async Task<bool> CloseForOutsideClick()
    {
        if (Locked)
            return false;
        _outsideClick = true;
        await LockAndClose();
        // If the screen is still open, it may later close for another reason.
        _outsideClick = false;
        return !opened;
    }

    /// <summary>Closes the screen if it is the top one. Until then, further clicks on it are ignored.</summary>
    async Task LockAndClose()
    {
        // Must be set before the lock, because the lock updates which clicks reach the world.
        IsLeaving = true;
        using var busy = Lock();
        using var end = new Finally(() => IsLeaving = false);
        await ScreenController.Instance.PopScreen(this);
    }

    /// <summary>Called when the screen has left the stack. Plays the closing animations, then hides the screen.</summary>
    protected internal virtual async Task OnClose()
    {
        _closeTimer?.Stop();
        OnPlaySound(SoundEvent.OnClose);
        popupHider.Hide();
        // A screen without a window fades out as a single picture instead.
        bool hasWindow = Object.GetBelow<IWindow>() != null;
        var fading = hasWindow ? FadeParts(fadeIn: false) : Task.CompletedTask;
        using (Lock())
            await Task.WhenAll(fading, PlayCloseAnim());
        EndClose();
    }

    /// <summary>Hides the screen and continues the code that awaits it. Does nothing if the screen is already closed or the game restarts.</summary>
    internal void EndClose()
    {
        if (!opened || IsDestroyed)
            return;
        // Usually OnDeactivate has already done this, but it may have failed.
        Deactivate();
        HideAllParts();
        opened = false;
        foreach (var listener in Delegate.EnumerateInvocationList(Utils.Take(ref _closeListeners)))
            Guard.Run(listener, this);
        EventManager.Instance.Dispatch(new ScreenController.ScreenClose(this, _outsideClick));
    }
}
