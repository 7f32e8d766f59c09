using Corvane.World;

namespace Corvane.Streets;

// The neighbours of the node. It stores only their ids, which are their indices in CityBuilder.Nodes, so it also needs to know the graph.
public sealed partial class Node
{
    /// <summary>The graph that contains the neighbours. Null before <see cref="SetOwner"/> was called: then all neighbours are null, too.</summary>
    CityBuilder? _owner;

    /// <summary>Returns the id of a neighbour by its position in <see cref="connections"/>.</summary>
    public int this[int index] => connections[index];

    /// <summary>Tells the node in which graph its neighbours are. The graph calls this for new nodes, and before it draws them.</summary>
    public void SetOwner(CityBuilder builder) => _owner = builder;

    /// <summary>Returns a neighbour by its position in <see cref="connections"/>.</summary>
    public Node? GetNeighbour(int index) => _owner?[connections[index]];

    public IEnumerable<Node?> EnumerateConnections() => connections.Select(id => _owner?[id]);

    /// <summary>Returns the neighbours of one type, with their positions in <see cref="connections"/>.</summary>
    public IEnumerable<(Node node, int index)> EnumerateConnections(NodeType type)
    {
        for (int i = 0; i < connections.Count; i++)
            if (GetNeighbour(i) is { } node && node.type == type)
                yield return (node, i);
    }

    /// <summary>Adds a neighbour and its id, unless it is already there. The caller must also add this node to the neighbour.</summary>
    public void AddConnection(int nodeId, Node node)
    {
        if (connections.Contains(nodeId))
            return;
        connections.Add(nodeId);
        if (type == NodeType.CurbsideNode && node.IsRoad)
            StoreSide(node);
        SetDirty();
    }

    internal void RemoveConnection(int nodeId)
    {
        if (connections.Remove(nodeId))
            SetDirty();
    }

    /// <summary>Updates the ids after a node was removed from the graph, because those of all later nodes have changed.</summary>
    internal void ForgetNode(int nodeId)
    {
        bool wasConnected = connections.Contains(nodeId);
        connections = [.. connections.Where(id => id != nodeId).Select(id => id > nodeId ? id - 1 : id)];
        if (wasConnected)
            SetDirty();
    }

    /// <summary>Stores on which side of a road this kerb is: X of its only point is 1 for the left and -1 for the right. Z is always 1.</summary>
    /// <remarks>Nothing reads this yet. It is only correct for roads through the origin, because it ignores the position of the road.</remarks>
    void StoreSide(Node road)
    {
        Vector3 start = RoadGenerator.RoadPosition(road, 0), end = RoadGenerator.RoadPosition(road, 1);
        bool isLeft = Vector3.Dot(CurveExtensions.GetSide(end - start), Position) > 0;
        points = [new(isLeft ? 1 : -1, 0, 1)];
    }
}
