namespace Corvane.Gui;

/// <summary>Lets its object go softly when its screen closes or a state that shows it ends, and come back the same way.</summary>
public sealed class SoftPart : Component, IAnimationProvider
{
    const float Seconds = .15f;

    public float Fade(bool fadeIn, bool force)
    {
        var group = Object.GetOrAdd<CanvasGroup>();
        if (force)
            group.Alpha = fadeIn ? 0 : 1;
        // What is on its way out must not be pressed any more.
        group.TakesPointers = fadeIn;
        group.FadeTo(fadeIn ? 1 : 0, Seconds).InRealTime();
        // What comes can be used at once.
        return fadeIn ? 0 : Seconds;
    }
}
