namespace Engine;

public sealed record SoundOptions
{
    public SoundGroup? Group { get; init; }
    public float Volume { get; init; } = 1;
    public float Pitch { get; init; } = 1;

    /// <summary>Where the sound is heard, from -1 (only left) to 1 (only right).</summary>
    public float Pan { get; init; }

    public bool Loops { get; init; }
    public float FadeIn { get; init; }

    /// <summary>The object from which the sound comes, or null. If it is destroyed, loops fade out, and other sounds continue as loud as before.</summary>
    public SceneObject? At { get; init; }

    /// <summary>How strongly volume and direction depend on the position of <see cref="At"/>, from 0 (not at all) to 1 (fully).</summary>
    public float Spatial { get; init; } = 1;

    /// <summary>The fraction of <c>Range.Far</c> up to which the sound has full volume and no direction.</summary>
    public float FlatWithin { get; init; }

    /// <summary>Two distances in world units. Up to the first one, the sound has full volume. From the second one on, it is silent.</summary>
    public (float Near, float Far) Range { get; init; } = (1, 50);

    /// <summary>How the volume decreases from the near distance of <see cref="Range"/> (time 0) to the far one (time 1). If null, quadratically.</summary>
    public Curve? Falloff { get; init; }

    public static SoundOptions Default { get; } = new();
}
