namespace Engine;

/// <summary>A value of an object that tweens can change.</summary>
sealed record TweenedProperty<TTarget, TValue>(Func<TTarget, TValue> Get, Action<TTarget, TValue> Set, Func<TValue, TValue, float, TValue> Blend)
{
    /// <summary>Tweens of the same identity replace each other: a move in the world also ends one within the parent.</summary>
    public object Identity { get => field ?? this; init; }
}
