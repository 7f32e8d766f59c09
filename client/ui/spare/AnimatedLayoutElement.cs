namespace Corvane.Gui;

/// <summary>Slides and fades its object in and out, a little after the sibling before it.</summary>
/// <remarks>It begins out of sight. The place that layout gives to the object doesn't change.</remarks>
public sealed class AnimatedLayoutElement : UIComponent, IAnimationProvider
{
    CanvasGroup? _group;

    /// <summary>How far in it is, from 0 to 1.</summary>
    public float progress { get; private set; } = 1;

    public bool fadeAlpha { get; set; } = true;

    /// <summary>Where it comes from, relative to its place.</summary>
    public Vector2 animationDirection { get; set; }

    public float duration { get; set; } = .3f;

    /// <summary>Seconds between one sibling and the next.</summary>
    public float siblingDelay { get; set; } = .05f;

    /// <summary>Added to the place among its siblings.</summary>
    public int siblingOffset { get; set; }

    /// <summary>Seconds until it is all there.</summary>
    public float fullDuration => GetDelay() + duration;

    public float Fade(bool fadeIn, bool force)
    {
        if (force)
            SetProgress(fadeIn ? 0 : 1);
        Fade(fadeIn ? 1 : 0);
        return fullDuration;
    }

    public void Fade(float targetProgress)
    {
        StopRoutines();
        if (IsRunning)
            StartRoutine(FadeTo(targetProgress, GetDelay()));
    }

    public void SetProgress(float value)
    {
        progress = value;
        float strength = (1 - value) * (1 - value);
        if (fadeAlpha)
            (_group.Alive() ?? (_group = Object.GetOrAdd<CanvasGroup>())).Alpha = 1 - strength;
        Rect.Shift = strength * animationDirection;
    }

    public float GetDelay() => siblingDelay * (Object.SiblingIndex + siblingOffset);

    protected override void OnCreate() => SetProgress(0);

    IEnumerator<Wait> FadeTo(float target, float delay)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        while (progress != target)
        {
            float step = App.Clock.Delta / duration;
            SetProgress(progress < target ? MathF.Min(target, progress + step) : MathF.Max(target, progress - step));
            yield return Wait.NextFrame;
        }
    }
}
