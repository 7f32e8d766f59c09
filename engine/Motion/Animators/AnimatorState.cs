namespace Engine;

/// <summary>A clip in an animator's graph, and where it leads.</summary>
public sealed class AnimatorState(string name, Clip? clip = null)
{
    public string Name { get; } = name;
    public Clip? Clip => clip;

    /// <summary>What waiting code looks for. By default the name.</summary>
    public string Tag { get; init; } = name;

    public bool Loops { get; init; }
    public float Speed { get; init; } = 1;

    /// <summary>Seconds to blend in from the state before.</summary>
    public float Blend { get; init; }

    /// <summary>The first condition that holds leads on: <c>Next = { [Opened] = "Open", [Condition.Ended] = "Idle" }</c>.</summary>
    public Ways Next { get; } = new();

    internal float Seconds => clip?.Seconds ?? 0;
}
