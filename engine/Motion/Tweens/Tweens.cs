namespace Engine;

/// <summary>Methods that animate a property with one call. When a tween starts, it replaces the running one of this property, but not delayed ones.</summary>
public static class Tweens
{
    /// <summary>Calls a method each frame with a number that changes over time. Doesn't replace earlier tweens: kill those that set the same value.</summary>
    public static Tween Animate(this Component owner, float from, float to, float seconds, Action<float> set, Ease ease = default) =>
        new AnimateTween(owner, from, to, seconds, set, ease);

    public static Tween MoveTo(this SceneObject target, Vector3 position, float seconds, Ease ease = default) =>
        Change(target, TweenedProperties.Position, position, seconds, ease);

    public static Tween TurnTo(this SceneObject target, Quaternion rotation, float seconds, Ease ease = default) =>
        Change(target, TweenedProperties.Rotation, rotation, seconds, ease);

    public static Tween ScaleTo(this SceneObject target, Vector3 scale, float seconds, Ease ease = default) =>
        Change(target, TweenedProperties.Scale, scale, seconds, ease);

    public static Tween ScaleTo(this SceneObject target, float scale, float seconds, Ease ease = default) =>
        target.ScaleTo(new Vector3(scale), seconds, ease);

    /// <summary>Returns the destination of the newest scale tween, or the current scale if there is none. Ignores running sequences.</summary>
    public static Vector3 GetRestingScale(this SceneObject target) =>
        AppHost.Current.Tweens.Find(new(target, TweenedProperties.Scale.Identity)) is PropertyTween<SceneObject, Vector3> running
            ? running.Destination
            : target.Scale;

    /// <summary>Moves the object along a path of world positions. With a single point or a duration of 0, it jumps to the last point.</summary>
    /// <remarks>For a constant speed, use <see cref="Ease.Linear"/>.</remarks>
    public static Tween FollowPath(this SceneObject target, ReadOnlySpan<Vector3> points, float seconds, PathOptions? options = null, Ease ease = default) =>
        new PathTween(target, new PathLine(points, options?.Kind ?? PathKind.Linear), seconds, options ?? new(), ease);

    /// <summary>Makes the scale swing around its resting value, first by up to <paramref name="amount"/>, then less and less.</summary>
    public static Tween PunchScale(this SceneObject target, Vector3 amount, float seconds, int swings = 10) =>
        new SwingTween<SceneObject, Vector3>(target, target, TweenedProperties.Scale, seconds, Punch(amount, swings), (rest, away) => rest + away);

    /// <summary>Shakes the object around its position, less and less. UI objects use <see cref="UIRect.Shift"/>, which doesn't affect the layout.</summary>
    public static Tween Shake(this SceneObject target, Vector3 amount, float seconds, int swings = 10) =>
        new SwingTween<SceneObject, Vector3>(target, target, target.HasRect ? TweenedProperties.Shift : TweenedProperties.Position, seconds,
            Shake(amount, swings), (rest, away) => rest + away);

    public static Tween SlideTo(this UIRect target, Vector2 position, float seconds, Ease ease = default) =>
        Change(target.Object, TweenedProperties.RectPosition, position, seconds, ease);

    public static Tween ColorTo(this Graphic target, Color color, float seconds, Ease ease = default) =>
        Change(target, TweenedProperties.GraphicColor, color, seconds, ease);

    public static Tween FadeTo(this CanvasGroup target, float alpha, float seconds, Ease ease = default) =>
        Change(target, TweenedProperties.Alpha, alpha, seconds, ease);

    public static Tween FillTo(this Image target, float fill, float seconds, Ease ease = default) =>
        Change(target, TweenedProperties.Fill, fill, seconds, ease);

    /// <summary>Ends all tweens of the object and its components and runs their callbacks. Those of descendants or in other objects' sequences go on.</summary>
    public static void KillTweens(this SceneObject target) => AppHost.Current.Tweens.EndAll(target, complete: false);

    static ChangeTween<TTarget, TValue> Change<TTarget, TValue>(TTarget target, TweenedProperty<TTarget, TValue> property, TValue to, float seconds, Ease ease)
        where TTarget : class, IDestroyable => new(target, target, property, to, seconds, ease);

    static Func<float, Vector3> Punch(Vector3 amount, int swings) => moment => amount * MathF.Sin(moment * swings * MathF.PI);

    /// <summary>Returns an offset that swings on each axis at a different speed, so that the object doesn't just move back and forth along a line.</summary>
    static Func<float, Vector3> Shake(Vector3 amount, int swings) => moment =>
    {
        float turn = moment * swings * MathF.PI;
        return amount * new Vector3(MathF.Sin(turn), MathF.Sin(turn * 1.31f), MathF.Sin(turn * .77f));
    };
}
