namespace Engine;

/// <summary>Describes a property that tweens can change: how to read it, how to set it, and how to compute a value between two others.</summary>
sealed record TweenedProperty<TTarget, TValue>(Func<TTarget, TValue> Get, Action<TTarget, TValue> Set, Func<TValue, TValue, float, TValue> Blend)
{
    /// <summary>Tweens replace each other if their properties have the same identity, such as an object's local position and its world position.</summary>
    public object Identity { get => field ?? this; init; }
}
