namespace Corvane.Streets;

/// <summary>Builds the meshes of a road graph in the right order, because they depend on each other.</summary>
public sealed class CityPolygonCombiner
{
    /// <summary>Builds the meshes of all nodes that have changed, or of all nodes. Returns the polygons of all nodes that can be drawn.</summary>
    /// <remarks>Crossroads must come before the roads between them, because they determine where the roads end.</remarks>
    public IReadOnlyList<CityPolygon> Rebuild(IEnumerable<Node> nodes, bool forceRebuild, CityBuilder.VisibleModes mode)
    {
        CityPolygon[] polygons = [.. nodes.Select(node => node.GetPolygon()).OfType<CityPolygon>()];
        foreach (var polygon in polygons)
        {
            polygon.Dirty |= forceRebuild;
            polygon.Prepare();
        }
        foreach (var polygon in polygons)
            polygon.Build(mode);
        return polygons;
    }

    /// <summary>Creates the polygon that draws a node. Returns null if this type of node isn't drawn.</summary>
    public static CityPolygon? InstancePolygon(Node node) => node.type switch
    {
        Node.NodeType.AreaNode => new AreaCityPolygon(node),
        Node.NodeType.RoadNode => new CrossroadsCityPolygon(node),
        Node.NodeType.RoadConnectionNode => new RoadCityPolygon(node),
        _ => null,
    };
}
