namespace Corvane.Gui;

// The sounds and animations with which a screen opens and closes, and the blurred picture of the world behind it.
public abstract partial class UIScreen
{
    const string OPEN_TRIGGER = "Open", CLOSE_TRIGGER = "Close";

    public enum SoundEvent { OnActivate, OnDeactivate, OnOpen, OnClose }

    /// <summary>Plays additional opening and closing animations, in states with the tags <see cref="OPEN_TRIGGER"/> and <see cref="CLOSE_TRIGGER"/>.</summary>
    protected Animator? mainAnimator { get; init; }

    /// <summary>Shows a blurred picture of the world behind the screen. Once it is completely visible, the world itself is no longer drawn.</summary>
    protected internal Picture? fade { get; init; }

    /// <summary>The sound with which the screen opens, or null for silence.</summary>
    protected virtual SoundData? openSound => SoundConfig.C.defaultPanelOpen;

    /// <summary>Plays the sound of an event. By default, only opening and closing have one.</summary>
    protected virtual void OnPlaySound(SoundEvent sound)
    {
        if (sound == SoundEvent.OnOpen)
            openSound.PlayOnceInUI();
        else if (sound == SoundEvent.OnClose)
            SoundConfig.C.defaultPanelClose.PlayOnceInUI();
    }

    /// <summary>Starts the opening animations. Waits only for that of <see cref="mainAnimator"/>, because a window can be used while it moves.</summary>
    protected virtual Task PlayOpenAnim()
    {
        var window = Object.GetBelow<IWindow>();
        if (window == null || ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(PopupHider.FadeTime);
        window?.Open();
        return PlayAnimationTrigger(OPEN_TRIGGER);
    }

    /// <summary>Plays the closing animation. If the screen has no window, only a picture of it fades out, so what is behind it works immediately.</summary>
    protected virtual Task PlayCloseAnim()
    {
        var closing = PlayAnimationTrigger(CLOSE_TRIGGER);
        if (Object.GetBelow<IWindow>() is { } window)
            return Task.WhenAll(window.Close().Ended, closing);
        if (!ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(PopupHider.FadeOutTime);
        return closing;
    }

    protected Task PlayAnimationTrigger(string trigger) => mainAnimator?.PlayAsync(trigger) ?? Task.CompletedTask;

    /// <summary>Creates a picture for <see cref="fade"/>. It fills the window and ignores the pointer.</summary>
    protected static Picture BlurredWorld() => new() { Color = Color.White.Fade(0), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>Takes the picture for <see cref="fade"/>. It shows the world or the screen that covers it.</summary>
    protected internal virtual RenderTarget CaptureWorld() =>
        App.Graphics.Capture(WorldBackdrop.Blur, withUI: ScreenController.Instance.HasFullScreenBehind(this));
}
