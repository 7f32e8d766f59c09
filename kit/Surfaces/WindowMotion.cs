namespace Corvane.Kit;

/// <summary>Lets the window that has it come up and go, also from half-way.</summary>
public sealed class WindowMotion : Component
{
    Tween? _motion;

    CanvasGroup Group => Object.GetOrAdd<CanvasGroup>();

    public Tween Open()
    {
        var group = Group;
        return Begin(.26f, Ease.OutBack, progress =>
        {
            Object.Scale = new Vector3(.92f + .08f * progress);
            Object.Rect.Shift = new(0, 40 * (progress - 1));
            group.Alpha = Math.Clamp(progress * 2, 0, 1);
        });
    }

    public Tween Close()
    {
        var group = Group;
        var (scale, shift, alpha) = (Object.Scale, Object.Rect.Shift, group.Alpha);
        return Begin(.14f, Ease.InQuad, progress =>
        {
            Object.Scale = scale * (1 - .05f * progress);
            Object.Rect.Shift = shift * (1 - progress);
            group.Alpha = alpha * (1 - progress);
        });
    }

    /// <summary>Where a part of the window will lie when it has come to rest.</summary>
    /// <param name="part">Of the window.</param>
    /// <param name="on">In whose units.</param>
    public RectF GetPlaceAtRest(UIRect part, UIRect on)
    {
        var (scale, shift) = (Object.Scale, Object.Rect.Shift);
        (Object.Scale, Object.Rect.Shift) = (Vector3.One, default);
        var place = part.In(on);
        (Object.Scale, Object.Rect.Shift) = (scale, shift);
        return place;
    }

    Tween Begin(float seconds, Ease ease, Action<float> show)
    {
        _motion?.Kill();
        return _motion = this.Animate(0, 1, seconds, show, ease).InRealTime();
    }
}
