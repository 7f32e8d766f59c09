namespace Corvane.Streets;

/// <summary>Builds the meshes of a road graph. Each node keeps the polygon that draws it, so this class has no state.</summary>
public sealed class CityPolygonCombiner
{
    /// <summary>Creates the polygon that draws a node. Returns null if this type of node isn't drawn.</summary>
    public static CityPolygon? InstancePolygon(Node node) => node.type switch
    {
        Node.NodeType.AreaNode => new AreaCityPolygon(node),
        Node.NodeType.RoadNode => new CrossroadsCityPolygon(node),
        Node.NodeType.RoadConnectionNode => new RoadCityPolygon(node),
        _ => null,
    };

    /// <summary>Builds the meshes of all nodes that have changed, or of all nodes. Returns the polygons of all nodes that can be drawn.</summary>
    /// <param name="nodes">The nodes of the graph. Each crossroads must come before its roads, because it determines where they end.</param>
    public IReadOnlyList<CityPolygon> Rebuild(IEnumerable<Node> nodes, bool forceRebuild, CityBuilder.VisibleModes mode)
    {
        CityPolygon[] polygons = [.. nodes.Select(node => node.GetPolygon()).OfType<CityPolygon>()];
        foreach (var polygon in polygons)
            polygon.Dirty |= forceRebuild;
        // Crossroads need the curves of their roads, so all polygons are prepared before the first one is built. Both steps skip those that aren't dirty.
        foreach (var polygon in polygons)
            polygon.Prepare();
        foreach (var polygon in polygons)
            polygon.Build(mode);
        return polygons;
    }
}
