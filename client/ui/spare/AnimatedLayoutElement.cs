namespace Corvane.Gui;

/// <summary>Slides and fades its object in and out. Siblings follow each other with a short delay.</summary>
/// <remarks>The object is hidden at first. Its position in the layout stays the same.</remarks>
public sealed class AnimatedLayoutElement : UIComponent, IAnimationProvider
{
    CanvasGroup? _group;

    /// <summary>The visibility of the object, from 0 to 1.</summary>
    public float progress { get; private set; } = 1;

    public bool fadeAlpha { get; set; } = true;

    /// <summary>The offset from which the object slides in, relative to its position in the layout.</summary>
    public Vector2 animationDirection { get; set; }

    public float duration { get; set; } = .3f;

    /// <summary>The delay between the animations of two siblings, in seconds.</summary>
    public float siblingDelay { get; set; } = .05f;

    /// <summary>An offset that is added to the index of the object among its siblings when the delay is calculated.</summary>
    public int siblingOffset { get; set; }

    /// <summary>The time until the object is completely visible, including the delay, in seconds.</summary>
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
