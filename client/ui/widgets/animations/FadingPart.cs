namespace Corvane.Gui;

/// <summary>Fades its object in and out when its screen opens or closes, and when a state of the screen shows or hides the object.</summary>
public sealed class FadingPart : Component, IAnimationProvider
{
    const float Seconds = .15f;

    public float Fade(bool fadeIn, bool force)
    {
        var group = Object.GetOrAdd<CanvasGroup>();
        if (force)
            group.Alpha = fadeIn ? 0 : 1;
        // Clicks must not reach a part that is fading out.
        group.TakesPointers = fadeIn;
        group.FadeTo(fadeIn ? 1 : 0, Seconds).InRealTime();
        // The screen doesn't wait for parts that fade in.
        return fadeIn ? 0 : Seconds;
    }
}
