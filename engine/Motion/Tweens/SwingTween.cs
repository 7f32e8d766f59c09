namespace Engine;

/// <summary>Swings a property about the place where it rests, less and less.</summary>
/// <param name="away">The value that lies that far from the resting one.</param>
sealed class SwingTween<TTarget, TValue>(
    IDestroyable owner, TTarget target, TweenedProperty<TTarget, TValue> property, float seconds, Func<float, Vector3> swing, Func<TValue, Vector3, TValue> away)
    : PropertyTween<TTarget, TValue>(owner, target, property, seconds) where TTarget : class
{
    TValue _rest = default!;

    public override TValue Destination => HasStarted ? _rest : Value;

    /// <summary>What this one interrupts had a place to go to: two punches in a row must not leave the object between them.</summary>
    private protected override void Begin(Tween? replaced) => _rest = replaced is PropertyTween<TTarget, TValue> before ? before.Destination : Value;

    private protected override void Run(float moment) => Value = moment >= 1 ? _rest : away(_rest, swing(moment) * (1 - moment));
}
