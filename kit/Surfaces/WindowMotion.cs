namespace Corvane.Kit;

/// <summary>Animates how a window opens and closes. Each movement can begin while the other one is still running.</summary>
/// <remarks>Sets the scale and the shift of its object. So put a <see cref="WindowFit"/> on the window's parent, not on the window.</remarks>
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

    /// <summary>Returns the rectangle that a part of the window will have when the animation has ended.</summary>
    /// <param name="part">The part of the window.</param>
    /// <param name="on">The component in whose space the result is.</param>
    public RectF GetRectAtRest(UIRect part, UIRect on)
    {
        var (scale, shift) = (Object.Scale, Object.Rect.Shift);
        (Object.Scale, Object.Rect.Shift) = (Vector3.One, default);
        var rect = part.In(on);
        (Object.Scale, Object.Rect.Shift) = (scale, shift);
        return rect;
    }

    Tween Begin(float seconds, Ease ease, Action<float> show)
    {
        _motion?.Kill();
        return _motion = this.Animate(0, 1, seconds, show, ease).InRealTime();
    }
}
