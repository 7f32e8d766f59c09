namespace Corvane.Gui;

// What the player sees and hears when the screen opens or closes. If the screen has a window, the window moves. Otherwise, the whole view changes smoothly:
// ScreenController.LastView shows a picture of the previous view in front of all screens, and fades it out.
public abstract partial class UIScreen
{
    const string OPEN_TRIGGER = "Open", CLOSE_TRIGGER = "Close";

    /// <summary>The steps of a screen's life that can have a sound. By default, only opening and closing have one. Screens can override OnPlaySound.</summary>
    public enum SoundEvent { OnActivate, OnDeactivate, OnOpen, OnClose }

    /// <summary>The sound with which the screen opens, or null for silence.</summary>
    protected virtual SoundData? openSound => SoundConfig.C.defaultPanelOpen;

    /// <summary>An animator for further animations, or null. Its graph needs the triggers "Open" and "Close", and states with the same words as tags.</summary>
    protected Animator? mainAnimator { get; init; }

    /// <summary>Shows a blurred picture of the world behind the screen. Once it is completely visible, the world itself is no longer drawn.</summary>
    /// <remarks>The <see cref="WorldBackdrop"/> of the controller takes the picture when the screen opens, and fades it in and out.</remarks>
    protected internal Picture? fade { get; init; }

    /// <summary>Creates a picture for <see cref="fade"/>. It fills the window and ignores the pointer.</summary>
    protected static Picture BlurredWorld() => new() { Color = Color.White.Fade(0), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>Takes the picture for <see cref="fade"/>. It shows the world or the screen that covers it.</summary>
    protected internal virtual RenderTarget CaptureWorld() =>
        App.Graphics.Capture(WorldBackdrop.Blur, withUI: ScreenController.Instance.HasFullScreenBehind(this));

    protected virtual void OnPlaySound(SoundEvent sound)
    {
        if (sound == SoundEvent.OnOpen)
            openSound.PlayOnceInUI();
        else if (sound == SoundEvent.OnClose)
            SoundConfig.C.defaultPanelClose.PlayOnceInUI();
    }

    /// <summary>Starts the opening animations. Doesn't wait for the window, because the player can use it while it moves.</summary>
    protected virtual Task PlayOpenAnim()
    {
        var window = Object.GetBelow<IWindow>();
        // FadingView.Hold keeps a picture while one screen replaces another. It must fade out now, even if this screen has a window.
        if (window == null || ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(PopupHider.FadeTime);
        window?.Open();
        return PlayAnimationTrigger(OPEN_TRIGGER);
    }

    /// <summary>Plays the closing animations. Doesn't wait for the picture of a screen without a window, so what is behind it works immediately.</summary>
    protected virtual Task PlayCloseAnim()
    {
        var closing = PlayAnimationTrigger(CLOSE_TRIGGER);
        if (Object.GetBelow<IWindow>() is { } window)
            return Task.WhenAll(window.Close().Ended, closing);
        // A held picture stays until the next screen opens.
        if (!ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(PopupHider.FadeOutTime);
        return closing;
    }

    protected Task PlayAnimationTrigger(string trigger) => mainAnimator?.PlayAsync(trigger) ?? Task.CompletedTask;

    /// <summary>Fades in or out all parts of the screen that have an <see cref="IAnimationProvider"/>, and waits as long as they request.</summary>
    Task FadeParts(bool fadeIn)
    {
        // Forced, so that parts whose last animation was interrupted also begin completely hidden or visible.
        float seconds = Fade(Object, fadeIn, force: true);
        return seconds > 0 ? Wait.RealSeconds(seconds).AsTask() : Task.CompletedTask;
    }
}
