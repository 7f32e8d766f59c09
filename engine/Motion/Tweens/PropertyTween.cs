namespace Engine;

/// <summary>Changes a property of an object. When it starts, it replaces the running tween of this property, but not delayed ones.</summary>
abstract class PropertyTween<TTarget, TValue>(IDestroyable owner, TTarget target, TweenedProperty<TTarget, TValue> property, float seconds) : Tween(owner)
    where TTarget : class
{
    internal override PropertyKey? Key => new(target, property.Identity);

    /// <summary>The value of the property at the end of a forward run. A <see cref="PathTween"/> returns the current value instead.</summary>
    public abstract TValue Destination { get; }

    private protected override float RunSeconds => Math.Max(0, seconds);

    private protected TValue Value
    {
        get => property.Get(target);
        set => property.Set(target, value);
    }

    /// <summary>Sets the property to its value at a point of one run. A tween that repeats has several runs.</summary>
    /// <param name="progress">The progress of the run, from 0 (its start) to 1 (its end), before easing.</param>
    private protected abstract void Apply(float progress);

    private protected sealed override void Run(int run, float moment) => Apply(RunSeconds > 0 ? moment / RunSeconds : 1);
}
