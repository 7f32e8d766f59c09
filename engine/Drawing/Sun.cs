namespace Engine;

/// <summary>The light of the world. Besides the sun itself, a soft light comes from the sky above and the ground below.</summary>
public sealed class Sun
{
    /// <summary>The direction in which the sunlight travels.</summary>
    public Vector3 Direction { get; set; } = Vector3.Normalize(new(.42f, -1, .95f));

    /// <summary>The colour of the sunlight. Its channels may exceed 1, because the shader softens results that are too bright.</summary>
    public Color Color { get; set; } = new(1.22f, 1.02f, .74f);

    public Color Sky { get; set; } = new(.626f, .69f, .865f);
    public Color Ground { get; set; } = new(.681f, .534f, .46f);

    /// <summary>The distance from the camera up to which shadows are drawn, in world units. Shadows are sharper with a smaller distance.</summary>
    public float ShadowDistance { get; set; } = 200;
}
