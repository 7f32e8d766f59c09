namespace Corvane.Gui;

// What the player sees and hears when a screen opens or closes. A window moves. If the screen has none, a picture of the previous view, which
// ScreenController.LastView shows in front of all screens, fades out over the new view.
public abstract partial class UIScreen
{
    const string OPEN_TRIGGER = "Open", CLOSE_TRIGGER = "Close";

    /// <summary>The steps of a screen's life that can have a sound. By default, only opening and closing have one.</summary>
    public enum SoundEvent { OnActivate, OnDeactivate, OnOpen, OnClose }

    /// <summary>Plays further animations: its states with the tags <see cref="OPEN_TRIGGER"/> and <see cref="CLOSE_TRIGGER"/>. No screen has one yet.</summary>
    protected Animator? mainAnimator { get; init; }

    /// <summary>Shows a blurred picture of the world behind the screen. Once it is completely visible, the world itself is no longer drawn.</summary>
    protected internal Picture? fade { get; init; }

    /// <summary>The sound with which the screen opens, or null for silence.</summary>
    protected virtual SoundData? openSound => SoundConfig.C.defaultPanelOpen;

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
        // A held picture hides that this screen replaces another one, and must fade out now.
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
        // A held picture already shows this screen, and stays until the next one opens.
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
