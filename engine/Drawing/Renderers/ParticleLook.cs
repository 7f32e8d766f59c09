namespace Engine;

/// <summary>How particles look and fly. Of a range, each draws its own value.</summary>
public sealed record ParticleLook
{
    public Sprite? Sprite { get; init; }
    public float PerSecond { get; init; } = 10;
    public (float From, float To) Life { get; init; } = (1, 1);
    public (float From, float To) Speed { get; init; } = (1, 1);
    public (float From, float To) Size { get; init; } = (.1f, .1f);

    /// <summary>Size of the box in which they start.</summary>
    public Vector3 Area { get; init; }

    /// <summary>Degrees around the object's up axis.</summary>
    public float Spread { get; init; } = 20;
    public Vector3 Gravity { get; init; }

    /// <summary>Multiplies the way that those in the air make along each axis.</summary>
    public Vector3 Pace { get; init; } = Vector3.One;

    /// <summary>How fast those in the air circle around the object's up axis, in radians a second.</summary>
    public float Orbit { get; init; }
    public Gradient Colors { get; init; } = Color.White;
    public Curve SizeOverLife { get; init; } = Curve.One;
    public bool InWorldSpace { get; init; } = true;
}
