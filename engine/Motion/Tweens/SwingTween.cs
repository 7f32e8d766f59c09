namespace Engine;

/// <summary>Swings a property around its normal value, which it has at rest. The swings get smaller until the property stops at that value.</summary>
/// <param name="swing">Returns the distance from the normal value at a progress from 0 to 1. The tween also reduces this distance over time.</param>
/// <param name="away">Returns the property's value at a distance from its normal value.</param>
sealed class SwingTween<TTarget, TValue>(
    IDestroyable owner, TTarget target, TweenedProperty<TTarget, TValue> property, float seconds,
    Func<float, Vector3> swing, Func<TValue, Vector3, TValue> away)
    : PropertyTween<TTarget, TValue>(owner, target, property, seconds) where TTarget : class
{
    TValue _rest = default!;

    public override TValue Destination => HasStarted ? _rest : Value;

    /// <summary>Sets the value around which the property swings: the <see cref="Destination"/> of the replaced tween, or the current value otherwise.</summary>
    private protected override void Begin(Tween? replaced) => _rest = replaced is PropertyTween<TTarget, TValue> before ? before.Destination : Value;

    private protected override void Apply(float progress) => Value = progress >= 1 ? _rest : away(_rest, swing(progress) * (1 - progress));
}
