namespace Engine;

/// <summary>Changes a property from its current value to another one.</summary>
sealed class ChangeTween<TTarget, TValue>(IDestroyable owner, TTarget target, TweenedProperty<TTarget, TValue> property, TValue to, float seconds, Ease pace)
    : PropertyTween<TTarget, TValue>(owner, target, property, seconds) where TTarget : class
{
    readonly TweenedProperty<TTarget, TValue> _property = property;
    TValue _from = default!;

    public override TValue Destination => to;

    private protected override void Begin(Tween? replaced) => _from = Value;

    private protected override void Apply(float progress)
    {
        float share = pace.At(progress);
        // Blending would miss the end value by a rounding error.
        Value = share == 1 ? to : _property.Blend(_from, to, share);
    }
}
