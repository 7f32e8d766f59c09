namespace Corvane.Streets;

/// <summary>Builds the meshes of a graph in the order in which they need each other.</summary>
public sealed class CityPolygonCombiner
{
    /// <param name="nodes">Crossroads before the roads that join them: they tell the roads where to end.</param>
    /// <param name="forceRebuild">Also those that haven't changed.</param>
    /// <param name="mode">What to draw.</param>
    /// <returns>All that have a surface.</returns>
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

    /// <summary>None for what has no surface.</summary>
    public static CityPolygon? InstancePolygon(Node node) => node.type switch
    {
        Node.NodeType.AreaNode => new AreaCityPolygon(node),
        Node.NodeType.RoadNode => new CrossroadsCityPolygon(node),
        Node.NodeType.RoadConnectionNode => new RoadCityPolygon(node),
        _ => null,
    };
}
