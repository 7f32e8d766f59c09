using Corvane.Farm;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Finds paths in scenes without streets. All people and vehicles use the same simple graph.</summary>
public sealed class PathGraphBehaviour : Component, IPathProvider
{
    Dictionary<EntityBehaviour, List<PathNode>>? _nodesByEntity;

    public PathGraph graph { get; init; } = new();

    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, EntityBehaviour from, EntityBehaviour to) =>
        Task.FromResult<IReadOnlyList<Vector3>>([.. graph.FindPath(GetNode(from), GetNode(to)).Select(node => node.position)]);

    public Vector3 GetPathPosition(MovableMoveType moveType, EntityBehaviour entity, out Vector3 pathDir)
    {
        pathDir = default;
        return GetNode(entity)?.position ?? default;
    }

    /// <summary>Returns a random node that is beside an entity and passes the test, if there is one. Otherwise returns null.</summary>
    public PathNode? GetNode(EntityBehaviour entity, Func<PathNode, bool>? predicate = null)
    {
        Init();
        PathNode[] nodes = [.. _nodesByEntity!.GetValueOrDefault(entity, []).Where(predicate ?? (_ => true))];
        return nodes.Length == 0 ? null : nodes.GetVornRandomElement();
    }

    void Init()
    {
        if (_nodesByEntity != null)
            return;
        _nodesByEntity = [];
        foreach (var node in graph.nodes)
            if (node.nearbyEntity != SceneId.None && node.nearbyEntity.As<EntityBehaviour>() is { } entity)
                _nodesByEntity.AddToList(entity, node);
    }
}
