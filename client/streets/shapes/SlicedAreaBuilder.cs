namespace Corvane.Streets;

/// <summary>A paved area that is one slice of a larger one.</summary>
public sealed class SlicedAreaBuilder : AreaBuilder
{
    private protected override AreaNode CreateArea() => new SlicedAreaNode();
}

public sealed class SlicedAreaNode : AreaNode
{
    public override AreaNode Copy() => new SlicedAreaNode { surf = surf, flags = flags, points = [.. points] };
}
