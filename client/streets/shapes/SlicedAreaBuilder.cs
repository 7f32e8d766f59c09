namespace Corvane.Streets;

/// <summary>Draws a slice of a square: a part with another paving, such as the circle in the centre.</summary>
/// <remarks>Unlike the yards of buildings, slices belong to the streets, and are drawn together with them.</remarks>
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

/// <summary>A slice of a square, as stored in the <see cref="CityGraph"/>. Its position is relative to the <see cref="CityBuilder"/>.</summary>
public sealed class SlicedAreaData
{
    public SlicedAreaNode node = new();
    public Vector3 position;

    /// <summary>How finely the outline is drawn: 5 is enough for straight edges, and 50 for circles. 0 uses the setting of the surface.</summary>
    public float quality;

    public SlicedAreaData Copy() => new() { node = node.Copy(), position = position, quality = quality };
}

/// <summary>The outline and surface of a slice. It is a type of its own, so that the yard of a building can't be used by mistake.</summary>
public sealed class SlicedAreaNode : AreaNode
{
    public override SlicedAreaNode Copy() => new() { surf = surf, flags = flags, points = [.. points] };
}
