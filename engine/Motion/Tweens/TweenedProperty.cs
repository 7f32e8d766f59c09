namespace Engine;

/// <summary>Describes a property that tweens can change: how to read it, how to set it, and how to compute a value between two others.</summary>
sealed record TweenedProperty<TTarget, TValue>(Func<TTarget, TValue> Get, Action<TTarget, TValue> Set, Func<TValue, TValue, float, TValue> Blend)
{
    /// <summary>Identifies the property. Tweens with the same identity replace each other, such as those of an object's local and world position.</summary>
    public object Identity { get => field ?? this; init; }
}
