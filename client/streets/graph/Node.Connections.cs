using System.Text.Json.Serialization;

namespace Corvane.Streets;

// The neighbours of the node. It stores only their ids, and finds the nodes themselves in its graph.
public sealed partial class Node
{
    /// <summary>The graph to which the node belongs. As long as it is null, the node doesn't find its neighbours.</summary>
    CityBuilder? _owner;

    /// <summary>The ids of the neighbours, which are their indices in <see cref="CityBuilder.Nodes"/>. A road has two: its start and its end.</summary>
    [JsonInclude] public List<int> connections { get; private set; } = [];

    /// <summary>Returns the id of a neighbour by its position in <see cref="connections"/>.</summary>
    public int this[int index] => connections[index];

    /// <summary>Tells the node to which graph it belongs. The graph calls this for all of its nodes.</summary>
    public void SetOwner(CityBuilder builder) => _owner = builder;

    /// <summary>Returns a neighbour by its position in <see cref="connections"/>, or null if the graph doesn't contain it.</summary>
    public Node? GetNeighbour(int index) => _owner?[connections[index]];

    /// <summary>Returns all neighbours that the graph contains.</summary>
    public IEnumerable<Node> EnumerateConnections() => connections.Select(id => _owner?[id]).OfType<Node>();

    /// <summary>Returns the neighbours of one type, with their positions in <see cref="connections"/>.</summary>
    public IEnumerable<(Node node, int index)> EnumerateConnections(NodeType type)
    {
        for (int i = 0; i < connections.Count; i++)
            if (GetNeighbour(i) is { } node && node.type == type)
                yield return (node, i);
    }

    /// <summary>Adds a neighbour and its id, unless it is already there. <see cref="CityBuilder.AddConnection"/> connects both nodes with each other.</summary>
    public void AddConnection(int nodeId, Node node)
    {
        if (connections.Contains(nodeId))
            return;
        connections.Add(nodeId);
        // X of a kerb's only point tells on which side of the road the kerb is: 1 is the left, -1 the right.
        if (type == NodeType.CurbsideNode && node.IsRoad)
            points = [new(node.GetSide(Position), 0, 1)];
        SetDirty();
    }

    /// <summary>Removes a neighbour, but not this node from the neighbour.</summary>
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
}
