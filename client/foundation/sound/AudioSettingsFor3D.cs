namespace Corvane;

/// <summary>The distances at which a positional sound can be heard, in world units.</summary>
public sealed record AudioSettingsFor3D
{
    /// <summary>The distance up to which the sound has its full volume.</summary>
    public float minDistance { get; init; } = 5;

    /// <summary>The distance at which the sound becomes silent.</summary>
    public float maxDistance { get; init; } = 10;

    /// <summary>The distance up to which the sound has full volume and no direction, as a fraction of <see cref="maxDistance"/>.</summary>
    /// <remarks>Overrides a smaller <see cref="minDistance"/>.</remarks>
    public float flatWithin { get; init; }
}
