namespace Engine;

/// <summary>How particles look and move. Where a property is a range, each particle gets its own random value from it.</summary>
public sealed record ParticleLook
{
    public Sprite? Sprite { get; init; }
    public float PerSecond { get; init; } = 10;
    public (float From, float To) Life { get; init; } = (1, 1);
    public (float From, float To) Speed { get; init; } = (1, 1);
    public (float From, float To) Size { get; init; } = (.1f, .1f);

    /// <summary>The size of the box in which particles appear. The object is in the middle of the box.</summary>
    public Vector3 Area { get; init; }

    /// <summary>The largest angle between the direction in which a particle starts and the object's up axis, in degrees.</summary>
    public float Spread { get; init; } = 20;
    public Vector3 Gravity { get; init; }

    /// <summary>The factors by which the speed of particles is multiplied along each axis. A new value also affects particles that already exist.</summary>
    public Vector3 SpeedFactor { get; init; } = Vector3.One;

    /// <summary>How fast particles circle around the object's up axis, in radians per second.</summary>
    public float Orbit { get; init; }
    public Gradient Colors { get; init; } = Color.White;
    public Curve SizeOverLife { get; init; } = Curve.One;
    public bool InWorldSpace { get; init; } = true;
}
