namespace Corvane.Streets;

// Changes the graph and keeps it consistent. Removed nodes disappear immediately. Other changes become visible when the streets are rebuilt.
public sealed partial class CityBuilder
{
    /// <summary>Whether tools that edit the streets draw the grid of <see cref="Node.snap"/> around each crossroads.</summary>
    public bool showCell { get; set; }

    /// <summary>Adds a node at a position relative to this object, and returns its index.</summary>
    /// <param name="reset">Whether to give the node its initial shape. Must be false for a road, whose shape depends on its neighbours.</param>
    public int AddNode(Vector3 position, SurfaceDescription description, bool reset)
    {
        var node = description.CreateNode(position);
        node.SetOwner(this);
        _nodes.Add(node);
        if (reset)
            node.Reset(this);
        return _nodes.Count - 1;
    }

    /// <summary>Connects two nodes. Creates a road between two crossroads if the first one has a <see cref="SurfaceDescription.connection"/>.</summary>
    /// <returns>The index of the new road, or -1 if there is none.</returns>
    public int AddConnection(int node1, int node2)
    {
        if (_nodes[node1].surf?.connection is not { } road)
        {
            MakeNeighbours(node1, node2);
            return -1;
        }
        int id = AddNode((_nodes[node1].Position + _nodes[node2].Position) / 2, road, reset: false);
        MakeNeighbours(id, node1);
        MakeNeighbours(id, node2);
        _nodes[id].Reset(this);
        return id;
    }

    public void RemoveConnection(int node1, int node2)
    {
        _nodes[node1].RemoveConnection(node2);
        _nodes[node2].RemoveConnection(node1);
    }

    /// <summary>Removes a node from the graph. The indices of all later nodes change. Does nothing if the index is negative.</summary>
    /// <param name="validate">Whether to remove the roads, too, that have lost an end.</param>
    public void RemoveNode(int index, bool validate)
    {
        if (index < 0)
            return;
        _nodes[index].DestroyPolygon();
        _nodes.RemoveAt(index);
        foreach (var node in _nodes)
            node.ForgetNode(index);
        if (!validate)
            return;
        // Backwards, because each removal changes the indices of the later nodes.
        for (int i = _nodes.Count - 1; i >= 0; i--)
            if (!_nodes[i].IsValid)
                RemoveNode(i, validate: false);
    }

    public void Clear()
    {
        _nodes.ForEach(node => node.DestroyPolygon());
        _nodes.Clear();
        Refresh();
    }

    void MakeNeighbours(int node1, int node2)
    {
        _nodes[node1].AddConnection(node2, _nodes[node2]);
        _nodes[node2].AddConnection(node1, _nodes[node1]);
    }
}
