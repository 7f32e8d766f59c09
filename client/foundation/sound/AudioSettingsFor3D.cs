namespace Corvane;

/// <summary>How far a sound carries.</summary>
public sealed record AudioSettingsFor3D
{
    /// <summary>Up to this distance it is as loud as it can be.</summary>
    public float minDistance { get; init; } = 5;

    /// <summary>Silent from here on.</summary>
    public float maxDistance { get; init; } = 10;

    /// <summary>Share of <see cref="maxDistance"/> up to which it is heard the same from everywhere.</summary>
    public float flatWithin { get; init; }
}
