namespace Engine;

public sealed record SoundOptions
{
    public SoundGroup? Group { get; init; }
    public float Volume { get; init; } = 1;
    public float Pitch { get; init; } = 1;

    /// <summary>-1 is left, 1 right.</summary>
    public float Pan { get; init; }

    public bool Loops { get; init; }
    public float FadeIn { get; init; }

    /// <summary>Heard from the object's place. When the object goes, a loop ends, and any other sound plays out where it was.</summary>
    public SceneObject? At { get; init; }

    /// <summary>0 flat, 1 fully in the world.</summary>
    public float Spatial { get; init; } = 1;

    /// <summary>Share of the far distance up to which it is heard flat and at full volume. From there to the end it goes over into the world.</summary>
    public float FlatWithin { get; init; }

    /// <summary>Full volume up to the first distance, silence from the second.</summary>
    public (float Near, float Far) Range { get; init; } = (1, 50);

    /// <summary>Volume from near (0) to far (1).</summary>
    public Curve? Falloff { get; init; }

    public static SoundOptions Default { get; } = new();
}
