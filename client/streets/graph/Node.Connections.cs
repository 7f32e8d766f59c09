using Corvane.World;

namespace Corvane.Streets;

// The neighbours of the node. They are stored as indices, so the graph must set itself as the owner before they can be used.
public sealed partial class Node
{
    /// <summary>The graph that contains the neighbours. Without it, the node seems to have none.</summary>
    CityBuilder? _owner;

    /// <summary>Returns the index of a neighbour in <see cref="CityBuilder.Nodes"/>.</summary>
    public int this[int index] => connections[index];

    /// <summary>Tells the node in which graph its neighbours are. Must be called before anything that uses them.</summary>
    public void SetOwner(CityBuilder builder) => _owner = builder;

    /// <summary>Returns a neighbour by its index in <see cref="connections"/>. Null before <see cref="SetOwner"/> was called.</summary>
    public Node? GetNeighbour(int index) => _owner?[connections[index]];

    public IEnumerable<Node?> EnumerateConnections() => connections.Select(id => _owner?[id]);

    /// <summary>Returns the neighbours of one type, with their indices in <see cref="connections"/>.</summary>
    public IEnumerable<(Node node, int index)> EnumerateConnections(NodeType type)
    {
        for (int i = 0; i < connections.Count; i++)
            if (GetNeighbour(i) is { } node && node.type == type)
                yield return (node, i);
    }

    /// <summary>Adds a neighbour and its index in <see cref="CityBuilder.Nodes"/>. The caller must also add this node to the neighbour.</summary>
    public void AddConnection(int nodeId, Node node)
    {
        if (connections.Contains(nodeId))
            return;
        connections.Add(nodeId);
        if (type == NodeType.CurbsideNode && node.type == NodeType.RoadConnectionNode)
            StoreSide(node);
        SetDirty();
    }

    internal void RemoveConnection(int nodeId)
    {
        if (connections.Remove(nodeId))
            SetDirty();
    }

    /// <summary>Updates <see cref="connections"/> after a removal from <see cref="CityBuilder.Nodes"/>, because the indices of later nodes change.</summary>
    internal void ForgetNode(int nodeId)
    {
        bool wasConnected = connections.Contains(nodeId);
        connections = [.. connections.Where(id => id != nodeId).Select(id => id > nodeId ? id - 1 : id)];
        if (wasConnected)
            SetDirty();
    }

    /// <summary>Stores on which side of a road this kerb is. X of its only point is 1 for the left and -1 for the right; Z is always 1.</summary>
    void StoreSide(Node road)
    {
        var left = CurveExtensions.GetSide(RoadGenerator.RoadPosition(road, 1) - RoadGenerator.RoadPosition(road, 0));
        points = [new(Vector3.Dot(left, Position) > 0 ? 1 : -1, 0, 1)];
    }
}
