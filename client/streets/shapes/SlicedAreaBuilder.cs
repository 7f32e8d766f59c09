namespace Corvane.Streets;

/// <summary>A paved area that is one slice of a larger one, such as the round in the middle of a square.</summary>
public sealed class SlicedAreaBuilder : AreaBuilder
{
    public SlicedAreaBuilder(SlicedAreaData data) => (area, quality, Object.Position, Object.Layer) = (data.node, data.quality, data.position, GlobalContent.TerrainLayer);

    private protected override AreaNode CreateArea() => new SlicedAreaNode();
}

public sealed class SlicedAreaNode : AreaNode
{
    public override AreaNode Copy() => new SlicedAreaNode { surf = surf, flags = flags, points = [.. points] };
}

/// <summary>Where a slice lies among the streets.</summary>
public sealed class SlicedAreaData
{
    public SlicedAreaNode node = new();
    public Vector3 position;

    /// <inheritdoc cref="AreaData.quality"/>
    public float quality;

    public SlicedAreaData Copy() => new() { node = (SlicedAreaNode)node.Copy(), position = position, quality = quality };
}
