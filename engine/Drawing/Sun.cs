namespace Engine;

/// <summary>The one light of the world. What the sun doesn't reach is lit by the sky from above and by the ground from below.</summary>
public sealed class Sun
{
    /// <summary>The way its light travels.</summary>
    public Vector3 Direction { get; set; } = Vector3.Normalize(new(.42f, -1, .95f));

    /// <summary>Channels may exceed 1: the picture has a soft shoulder.</summary>
    public Color Color { get; set; } = new(1.22f, 1.02f, .74f);

    public Color Sky { get; set; } = new(.626f, .69f, .865f);
    public Color Ground { get; set; } = new(.681f, .534f, .46f);

    /// <summary>How far from the camera shadows are drawn. The nearer, the sharper.</summary>
    public float ShadowDistance { get; set; } = 200;
}
