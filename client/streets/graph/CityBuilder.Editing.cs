namespace Corvane.Streets;

// Changes the graph and keeps it consistent. Changes become visible when the streets are rebuilt, except for Clear, which does that itself.
public sealed partial class CityBuilder
{
    static readonly Color CellColor = Color.Hex(0x2E6FA8).Fade(.6f);

    /// <summary>Whether the editing grid is drawn around each crossroads.</summary>
    public bool showCell { get; set; }

    /// <summary>Adds a node at a position relative to this object, and returns its index.</summary>
    /// <remarks><paramref name="reset"/> calls <see cref="Node.Reset"/>. It must be false for a road, which has no neighbours yet.</remarks>
    public int AddNode(Vector3 position, SurfaceDescription description, bool reset)
    {
        var node = description.CreateNode(position);
        node.SetOwner(this);
        _nodes.Add(node);
        if (reset)
            node.Reset(this);
        return _nodes.Count - 1;
    }

    /// <summary>Connects two nodes. If they are crossroads, a road is created between them.</summary>
    /// <returns>The index of the new road, or -1.</returns>
    public int AddConnection(int node1, int node2)
    {
        Node first = _nodes[node1], second = _nodes[node2];
        if (first.surf?.connection is not { } road)
        {
            first.AddConnection(node2, second);
            second.AddConnection(node1, first);
            return -1;
        }
        int id = AddNode((first.Position + second.Position) / 2, road, reset: false);
        var between = _nodes[id];
        between.AddConnection(node1, first);
        between.AddConnection(node2, second);
        first.AddConnection(id, between);
        second.AddConnection(id, between);
        between.Reset(this);
        return id;
    }

    public void RemoveConnection(int node1, int node2)
    {
        _nodes[node1].RemoveConnection(node2);
        _nodes[node2].RemoveConnection(node1);
    }

    /// <summary>Removes a node from the graph. The indices of all later nodes change. Does nothing if the index is negative.</summary>
    /// <remarks><paramref name="validate"/> also removes the roads that have lost an end.</remarks>
    public void RemoveNode(int index, bool validate)
    {
        if (index < 0)
            return;
        _nodes[index].DestroyPolygon();
        _nodes.RemoveAt(index);
        foreach (var node in _nodes)
            node.ForgetNode(index);
        while (validate && _nodes.FindIndex(node => !node.IsValid) is >= 0 and var broken)
            RemoveNode(broken, validate: false);
    }

    void IEditable.EditorUpdate()
    {
        if (!showCell)
            return;
        foreach (var node in _nodes)
            if (node.type == Node.NodeType.RoadNode)
                DrawCells(node.Position);
    }

    void DrawCells(Vector3 position)
    {
        const int Reach = 3;
        const float Cell = 1f / Node.PositionSnap, Length = 2 * Reach * Cell;
        // The grid is rotated by 45 degrees.
        var (along, across) = (Vector3.Normalize(new(1, 0, 1)), Vector3.Normalize(new(1, 0, -1)));
        var corner = Object.WorldPosition + Node.snap(position.ToVector2()) - Reach * Cell * (along + across);
        for (int line = 0; line <= 2 * Reach; line++)
        {
            App.Debug.Line(corner + line * Cell * along, corner + line * Cell * along + Length * across, CellColor);
            App.Debug.Line(corner + line * Cell * across, corner + line * Cell * across + Length * along, CellColor);
        }
    }

    public void Clear()
    {
        _nodes.ForEach(node => node.DestroyPolygon());
        _nodes.Clear();
        Refresh();
    }
}
