namespace Engine;

/// <summary>How an object follows a path.</summary>
public sealed record PathOptions
{
    public PathKind Kind { get; init; }

    /// <summary>Turns the object along the path so that this axis of its own leads. Null never turns it.</summary>
    public Vector3? Forward { get; init; }

    /// <summary>How far ahead it looks to turn, in units. By default a hundredth of the path: the longer the way, the softer the corners.</summary>
    public float? LookAhead { get; init; }

    /// <summary>Share of the time in which it comes round from how it stood before. By default it looks along the path at once.</summary>
    public float ComesRound { get; init; }

    /// <summary>Keeps it upright on slopes.</summary>
    public bool Upright { get; init; } = true;

    /// <summary>Called with the index of each point as it is passed, the first and the last too.</summary>
    public Action<int>? Passed { get; init; }
}
