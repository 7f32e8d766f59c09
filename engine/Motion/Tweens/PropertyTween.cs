namespace Engine;

/// <summary>Changes a property of an object. Ends any other tween that changes the same property.</summary>
abstract class PropertyTween<TTarget, TValue>(IDestroyable owner, TTarget target, TweenedProperty<TTarget, TValue> property, float seconds) : Tween(owner)
    where TTarget : class
{
    internal override PropertyKey? Key => new(target, property.Identity);

    /// <summary>The value that the property has after the tween.</summary>
    public abstract TValue Destination { get; }

    private protected override float RunSeconds => Math.Max(0, seconds);

    private protected TValue Value
    {
        get => property.Get(target);
        set => property.Set(target, value);
    }

    /// <param name="moment">The progress of the run, from 0 to 1.</param>
    private protected abstract void Run(float moment);

    private protected sealed override void Run(int run, float moment) => Run(seconds > 0 ? moment / seconds : 1);
}
