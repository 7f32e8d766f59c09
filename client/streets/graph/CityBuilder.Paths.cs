using Corvane.World;

namespace Corvane.Streets;

// Finds positions on the streets, and paths between them.
// Positions are in the world unless a comment says otherwise. Curves, and the points on them, are always relative to this object.
public sealed partial class CityBuilder
{
    /// <summary>The points that were already found for entities. They stay valid, because the streets don't change during the game.</summary>
    readonly Dictionary<(EntityBehaviour Entity, MovableMoveType MoveType), CurvePoint> _curvePointsByEntity = [];

    /// <summary>Returns the node that is nearest to a position relative to this object, or null. Without a predicate, every node counts.</summary>
    public Node? FindNearNode(Vector3 position, Func<Node, bool>? predicate = null) =>
        Nodes.Where(predicate ?? (_ => true)).MinBy(node => Vector3.DistanceSquared(node.Position, position));

    /// <summary>Finds the road that is nearest to a position relative to this object, and the parameter of its nearest point.</summary>
    /// <remarks>To save time, only the roads at the nearest node are measured, so a long road can be nearer.</remarks>
    /// <returns>Null if no road allows this kind of movement.</returns>
    public (ICurve curve, float t)? FindNearCurve(MovableMoveType moveType, Vector3 position)
    {
        bool IsAllowed(Node node) => CityBuilderPathUtils.Support(node, moveType);
        if (FindNearNode(position, IsAllowed) is not { } node)
            return null;
        // The node is either a road or a crossroads, whose neighbours are roads.
        bool isRoad = node.type == Node.NodeType.RoadConnectionNode;
        var roads = isRoad ? [node] : node.EnumerateConnections().Where(IsAllowed);
        var nearest = roads.Select(road => road.ToCurve()).OfType<ICurve>().MinBy(curve => curve.Distance(position).distance);
        return nearest == null ? null : (nearest, nearest.Near(position));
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
    /// <remarks>Points are cached, so they stay the same if the entity moves.</remarks>
    public CurvePoint GetCurvePoint(MovableMoveType moveType, EntityBehaviour entity)
    {
        if (moveType == MovableMoveType.Vehicle && entity is IHasEntrance building)
            return building.GetCurvePoint(moveType);
        if (_curvePointsByEntity.TryGetValue((entity, moveType), out var known))
            return known;
        foreach (var key in _curvePointsByEntity.Keys.Where(key => key.Entity.IsDestroyed).ToArray())
            _curvePointsByEntity.Remove(key);
        return _curvePointsByEntity[(entity, moveType)] = GetCurvePoint(moveType, entity.Object.WorldPosition);
    }

    /// <summary>Returns the points of the shortest path, on the correct lane. Empty if there is no path.</summary>
    /// <returns>A completed task. <see cref="IPathProvider"/> also allows searches that take longer.</returns>
    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, CurvePoint from, CurvePoint to)
    {
        var path = CityBuilderPathUtils.IteratePath(moveType, from, to);
        var origin = Object.WorldPosition;
        for (int i = 0; i < path.Length; i++)
            path[i] += origin;
        return Task.FromResult<IReadOnlyList<Vector3>>(path);
    }

    /// <inheritdoc cref="GetPath(MovableMoveType, CurvePoint, CurvePoint)"/>
    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, EntityBehaviour from, EntityBehaviour to) =>
        GetPath(moveType, GetCurvePoint(moveType, from), GetCurvePoint(moveType, to));

    /// <inheritdoc cref="GetPath(MovableMoveType, CurvePoint, CurvePoint)"/>
    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, Vector3 from, Vector3 to) =>
        GetPath(moveType, GetCurvePoint(moveType, from), GetCurvePoint(moveType, to));

    /// <summary>Returns the position beside a point of the streets where vehicles drive or people walk: on their lane, or on the pavement.</summary>
    public Vector3 GetPathPosition(MovableMoveType moveType, CurvePoint point) =>
        point.Offset(CityBuilderPathUtils.GetPathOffset(moveType, point.Curve)) + Object.WorldPosition;

    /// <summary>Returns the position at which paths from or to this position begin or end.</summary>
    public Vector3 GetPathPosition(MovableMoveType moveType, Vector3 position) => GetPathPosition(moveType, GetCurvePoint(moveType, position));

    /// <summary>Returns the position at which paths from or to an entity begin or end.</summary>
    /// <param name="pathDir">The direction in which the lane leads there. Its length is 1.</param>
    public Vector3 GetPathPosition(MovableMoveType moveType, EntityBehaviour entity, out Vector3 pathDir)
    {
        var point = GetCurvePoint(moveType, entity);
        pathDir = point.Dir;
        return GetPathPosition(moveType, point);
    }
}
