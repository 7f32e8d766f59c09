using Corvane.World;

namespace Corvane.Streets;

// Places on the streets, and ways between them. Places are counted in the world unless it says otherwise.
public sealed partial class CityBuilder
{
    readonly Dictionary<(EntityBehaviour, MovableMoveType), CurvePoint> _curvePointsByEntity = [];

    /// <summary>The nearest of those that pass the test.</summary>
    /// <param name="position">Among the nodes.</param>
    /// <param name="predicate">None lets every node pass.</param>
    public Node? FindNearNode(Vector3 position, Func<Node, bool>? predicate = null)
    {
        Node? nearest = null;
        float distance = float.PositiveInfinity;
        foreach (var node in Nodes)
            if (predicate?.Invoke(node) != false && Vector3.DistanceSquared(node.Position, position) is var own && own < distance)
                (nearest, distance) = (node, own);
        return nearest;
    }

    /// <param name="moveType">Who wants to use the road.</param>
    /// <param name="position">Among the nodes.</param>
    /// <returns>The road near the place, and the point of it that is nearest; none when nobody of that kind can get about here.</returns>
    public (ICurve curve, float t)? FindNearCurve(MovableMoveType moveType, Vector3 position)
    {
        var node = FindNearNode(position, node => CityBuilderPathUtils.Support(node, moveType));
        if (node?.type == Node.NodeType.RoadConnectionNode)
            return node.ToCurve() is { } road ? (road, road.Near(position)) : null;
        if (node?.type != Node.NodeType.RoadNode)
            return null;
        (ICurve curve, float t)? nearest = null;
        float nearestDistance = float.PositiveInfinity;
        foreach (var (connection, _) in node.EnumerateConnections(Node.NodeType.RoadConnectionNode))
            if (CityBuilderPathUtils.Support(connection, moveType) && connection.ToCurve() is { } curve)
            {
                var (distance, t) = curve.Distance(position);
                if (distance < nearestDistance)
                    (nearest, nearestDistance) = ((curve, t), distance);
            }
        return nearest;
    }

    /// <summary>The point of the streets that is nearest to a place.</summary>
    /// <exception cref="InvalidOperationException">Nobody of that kind can get about here.</exception>
    public CurvePoint GetCurvePoint(MovableMoveType moveType, Vector3 position)
    {
        var place = position - Object.WorldPosition;
        var (curve, t) = FindNearCurve(moveType, place) ?? throw new InvalidOperationException($"No road here is open to a {moveType}.");
        return new(place, curve, t);
    }

    /// <summary>Vehicles come to the entrance of a place of the town. All others come to where an entity stood when it was first asked for.</summary>
    public CurvePoint GetCurvePoint(MovableMoveType moveType, EntityBehaviour entity)
    {
        if (moveType == MovableMoveType.Vehicle && entity is IHasEntrance place)
            return place.GetCurvePoint(moveType);
        if (_curvePointsByEntity.TryGetValue((entity, moveType), out var known))
            return known;
        foreach (var key in _curvePointsByEntity.Keys.Where(key => key.Item1.IsDestroyed).ToArray())
            _curvePointsByEntity.Remove(key);
        return _curvePointsByEntity[(entity, moveType)] = GetCurvePoint(moveType, entity.Object.WorldPosition);
    }

    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, EntityBehaviour from, EntityBehaviour to) =>
        GetPath(moveType, GetCurvePoint(moveType, from), GetCurvePoint(moveType, to));

    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, Vector3 from, Vector3 to) =>
        GetPath(moveType, GetCurvePoint(moveType, from), GetCurvePoint(moveType, to));

    /// <summary>The points of the way, along the lane of who takes it. None when no way leads there.</summary>
    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, CurvePoint from, CurvePoint to)
    {
        var path = CityBuilderPathUtils.IteratePath(moveType, from, to);
        var origin = Object.WorldPosition;
        for (int i = 0; i < path.Length; i++)
            path[i] += origin;
        return Task.FromResult<IReadOnlyList<Vector3>>(path);
    }

    public Vector3 GetPathPosition(MovableMoveType moveType, EntityBehaviour entity, out Vector3 pathDir)
    {
        var point = GetCurvePoint(moveType, entity);
        pathDir = point.Dir;
        return GetPathPosition(moveType, point);
    }

    public Vector3 GetPathPosition(MovableMoveType moveType, Vector3 position) => GetPathPosition(moveType, GetCurvePoint(moveType, position));

    /// <summary>Where one stands on the lane of that kind.</summary>
    public Vector3 GetPathPosition(MovableMoveType moveType, CurvePoint point) =>
        point.Offset(CityBuilderPathUtils.GetPathOffset(moveType, point.Curve)) + Object.WorldPosition;
}
