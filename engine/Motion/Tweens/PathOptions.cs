namespace Engine;

/// <summary>Settings for an object that moves along a path.</summary>
public sealed record PathOptions
{
    public PathKind Kind { get; init; }

    /// <summary>The axis of the object that points along the path, so that the object turns with it. If null, the object doesn't turn.</summary>
    public Vector3? Forward { get; init; }

    /// <summary>The distance to the point ahead that the object faces, in world units. Larger values make softer turns. By default 1 % of the path.</summary>
    public float? LookAhead { get; init; }

    /// <summary>The share of the duration in which the object turns from its old direction to the path's. By default 0, so that it turns immediately.</summary>
    public float TurnShare { get; init; }

    /// <summary>Whether the object stays upright on slopes.</summary>
    public bool Upright { get; init; } = true;

    /// <summary>Called with the index of each point that the object reaches, including the first and the last. The index also counts control points.</summary>
    public Action<int>? Passed { get; init; }
}
