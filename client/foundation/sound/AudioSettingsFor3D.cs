namespace Corvane;

/// <summary>The distances at which a positional sound can be heard, in world units.</summary>
public sealed record AudioSettingsFor3D
{
    /// <summary>The distance up to which the sound has its full volume.</summary>
    public float minDistance { get; init; } = 5;

    /// <summary>The distance from which the sound is silent.</summary>
    public float maxDistance { get; init; } = 10;

    /// <summary>The fraction of <see cref="maxDistance"/> up to which the position has no effect: the volume is full even beyond <see cref="minDistance"/>.</summary>
    public float flatWithin { get; init; }
}
