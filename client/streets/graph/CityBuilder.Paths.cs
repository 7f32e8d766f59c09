using Corvane.World;

namespace Corvane.Streets;

// Finds positions on the streets, and paths between them.
// Positions are in the world unless a comment says otherwise. Curves, and the points on them, are always relative to this object.
public sealed partial class CityBuilder
{
    /// <summary>The points that were already found for entities. They stay valid, because the streets don't change during the game.</summary>
    readonly Dictionary<(EntityBehaviour, MovableMoveType), CurvePoint> _curvePointsByEntity = [];

    /// <summary>Returns the node that is nearest to a position relative to this object, or null. Without a predicate, every node counts.</summary>
    public Node? FindNearNode(Vector3 position, Func<Node, bool>? predicate = null)
    {
        Node? nearest = null;
        float distance = float.PositiveInfinity;
        foreach (var node in Nodes)
        {
            if (predicate?.Invoke(node) == false)
                continue;
            float own = Vector3.DistanceSquared(node.Position, position);
            if (own < distance)
                (nearest, distance) = (node, own);
        }
        return nearest;
    }

    /// <summary>Finds the road that is nearest to a position relative to this object, and the parameter of its nearest point.</summary>
    /// <remarks>Searches only the roads at the nearest node, so a long road beside them can be nearer. Null if no road allows this kind of movement.</remarks>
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

    /// <summary>Returns the point of the streets that is nearest to a position.</summary>
    /// <exception cref="InvalidOperationException">No road allows this kind of movement.</exception>
    public CurvePoint GetCurvePoint(MovableMoveType moveType, Vector3 position)
    {
        var localPosition = position - Object.WorldPosition;
        var (curve, t) = FindNearCurve(moveType, localPosition) ?? throw new InvalidOperationException($"No road allows the movement type {moveType}.");
        return new(localPosition, curve, t);
    }

    /// <summary>Returns the point of the streets nearest to an entity. For vehicles, the point in front of the entity's entrance, if it has one.</summary>
    /// <remarks>Except in front of entrances, the point is cached, so it stays the same if the entity moves.</remarks>
    public CurvePoint GetCurvePoint(MovableMoveType moveType, EntityBehaviour entity)
    {
        if (moveType == MovableMoveType.Vehicle && entity is IHasEntrance building)
            return building.GetCurvePoint(moveType);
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

    /// <summary>Returns the points of the shortest path, on the correct lane. Empty if there is no path.</summary>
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

    /// <summary>Returns the point's position on the lane for this kind of movement, in the world.</summary>
    public Vector3 GetPathPosition(MovableMoveType moveType, CurvePoint point) =>
        point.Offset(CityBuilderPathUtils.GetPathOffset(moveType, point.Curve)) + Object.WorldPosition;
}
