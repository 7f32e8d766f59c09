namespace Engine;

/// <summary>A state of an <see cref="AnimatorGraph"/>: a clip, and the transitions to other states.</summary>
public sealed class AnimatorState(string name, Clip? clip = null)
{
    public string Name { get; } = name;
    public Clip? Clip => clip;

    /// <summary>The name by which <c>Animator.PlayAsync</c> finds the state to wait for. Several states can share it. By default <see cref="Name"/>.</summary>
    public string Tag { get; init; } = name;

    public bool Loops { get; init; }
    public float Speed { get; init; } = 1;

    /// <summary>The duration of the blend from the previous state into this one, in seconds.</summary>
    public float Blend { get; init; }

    /// <summary>The transitions to other states: <c>Next = { [Opened] = "Open", [Condition.Ended] = "Idle" }</c>. The first true condition counts.</summary>
    public Transitions Next { get; } = new();

    internal float Seconds => clip?.Seconds ?? 0;
}
