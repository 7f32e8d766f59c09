using System.Text.Json.Serialization;
using Corvane.World;

namespace Corvane.Streets;

// The neighbours of the node. It stores only their ids, and finds the nodes themselves in its graph.
public sealed partial class Node
{
    /// <summary>The graph to which the node belongs. As long as it is null, the node doesn't find its neighbours.</summary>
    CityBuilder? _owner;

    /// <summary>The ids of the neighbours. As in the file of the graph, an id is the node's index in <see cref="CityBuilder.Nodes"/>.</summary>
    [JsonInclude] public List<int> connections { get; private set; } = [];

    /// <summary>Returns the id of a neighbour by its position in <see cref="connections"/>.</summary>
    public int this[int index] => connections[index];

    public void SetOwner(CityBuilder builder) => _owner = builder;

    /// <summary>Returns a neighbour by its position in <see cref="connections"/>, or null if the graph doesn't contain it.</summary>
    public Node? GetNeighbour(int index) => _owner?[connections[index]];

    /// <summary>Returns all neighbours that the graph contains.</summary>
    public IEnumerable<Node> EnumerateConnections() => Enumerable.Range(0, connections.Count).Select(GetNeighbour).OfType<Node>();

    /// <summary>Returns the neighbours of one type, with their positions in <see cref="connections"/>.</summary>
    public IEnumerable<(Node node, int index)> EnumerateConnections(NodeType type)
    {
        for (int i = 0; i < connections.Count; i++)
            if (GetNeighbour(i) is { } node && node.type == type)
                yield return (node, i);
    }

    /// <summary>Adds the neighbour with this id, unless it is already there. <see cref="CityBuilder.AddConnection"/> does that for both nodes.</summary>
    public void AddConnection(int nodeId, Node node)
    {
        if (connections.Contains(nodeId))
            return;
        connections.Add(nodeId);
        if (type == NodeType.CurbsideNode && node.IsRoad)
            SetSide(node);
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

    /// <summary>Sets the only point of a kerb. X is 1 if the kerb is to the left of the origin, as seen in the direction of its road, otherwise -1.</summary>
    void SetSide(Node road)
    {
        var direction = RoadGenerator.RoadPosition(road, 1) - RoadGenerator.RoadPosition(road, 0);
        bool isLeft = Vector3.Dot(CurveExtensions.GetSide(direction), Position) > 0;
        points = [new(isLeft ? 1 : -1, 0, 1)]; // Z has no meaning.
    }
}
