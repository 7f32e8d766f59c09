using System.Runtime.CompilerServices;

namespace Corvane.Gui;

// Closes the screen, and lets other code wait for that: await screen.
// First, the screen is locked. When it is its turn, the controller removes it from the stack and calls OnClose, which hides it at the end.
public abstract partial class UIScreen : INotifyCompletion
{
    Action? _closeListeners;

    /// <summary>Runs until the time that was given to <see cref="CloseAt"/>.</summary>
    Timer? _closing;

    /// <summary>Whether the player has clicked outside the screen to close it. <see cref="ScreenController.ScreenClose"/> reports this.</summary>
    bool _outsideClick;

    /// <summary>Whether the screen is closing, or waits for its turn, because of <see cref="Close"/> or a click outside.</summary>
    /// <remarks>With <see cref="ScreenControlMode.None"/>, the player can already use the world behind it.</remarks>
    internal bool IsLeaving { get; private set; }

    // Used by await. The code continues when the screen is hidden, but before the screen below it becomes active, or immediately if the screen is closed.
    public UIScreen GetAwaiter() => this;
    public bool IsCompleted => !opened;
    public void OnCompleted(Action continuation) => _closeListeners += continuation;
    public void GetResult() { }

    /// <summary>Closes the screen after other screens have finished opening or closing, if it is the top screen at that time.</summary>
    public virtual void Close() => LockAndClose().Forget();

    /// <summary>Closes the screen at a moment of game time, unless it closes earlier. Null cancels this.</summary>
    protected void CloseAt(Timestamp? time) => Timer.SetTimeout(ref _closing, Close, time);

    /// <summary>Called when the player clicks outside the screen. By default, this closes the screen, unless it is an <see cref="IModalScreen"/>.</summary>
    public virtual void OutsideClick()
    {
        if (this is IModalScreen)
            return;
        // Stays true until the screen opens again, because some screens first finish an animation when Close is called.
        _outsideClick = true;
        Close();
    }

    /// <summary>Closes the screen because the player has clicked something else. This counts as a click outside the screen.</summary>
    /// <returns>Whether the screen is closed. It stays open if it is locked or isn't the top one.</returns>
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
        IsLeaving = true;
        using var busy = Lock();
        using var end = new Finally(() => IsLeaving = false);
        await ScreenController.Instance.PopScreen(this);
    }

    /// <summary>Called when the screen has left the stack. Plays the closing animations, then hides the screen.</summary>
    protected internal virtual async Task OnClose()
    {
        _closing?.Stop();
        OnPlaySound(SoundEvent.OnClose);
        popupHider.Hide();
        // A screen without a window fades out as a single picture, so its parts needn't fade.
        float fading = Object.GetBelow<IWindow>() == null ? 0 : Fade(Object, fadeIn: false, force: true);
        using (Lock())
            await Task.WhenAll(Delay(fading), PlayCloseAnim());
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
