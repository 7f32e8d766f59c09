namespace Corvane.Streets;

/// <summary>Draws a paved area inside a larger one, such as the circle in the centre of a square.</summary>
/// <remarks>Unlike the yards of buildings, these areas belong to the streets, and are drawn together with them.</remarks>
public sealed class SlicedAreaBuilder : AreaBuilder
{
    public SlicedAreaBuilder(SlicedAreaData data)
    {
        area = data.node;
        quality = data.quality;
        Object.Position = data.position;
        Object.Layer = GlobalContent.TerrainLayer;
    }

    private protected override AreaNode CreateArea() => new SlicedAreaNode();
}

/// <summary>A paved area inside a larger one, and its position relative to the <see cref="CityBuilder"/>.</summary>
public sealed class SlicedAreaData
{
    public SlicedAreaNode node = new();
    public Vector3 position;

    /// <summary>How finely the outline is drawn. Higher values keep more points; 0 uses the setting of the surface.</summary>
    public float quality;

    public SlicedAreaData Copy() => new() { node = (SlicedAreaNode)node.Copy(), position = position, quality = quality };
}

/// <summary>The outline and surface of a <see cref="SlicedAreaData"/>.</summary>
public sealed class SlicedAreaNode : AreaNode
{
    public override AreaNode Copy() => new SlicedAreaNode { surf = surf, flags = flags, points = [.. points] };
}
