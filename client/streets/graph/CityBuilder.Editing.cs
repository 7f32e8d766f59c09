namespace Corvane.Streets;

// Changes the graph and keeps it whole. What changed is drawn at the next rebuild.
public sealed partial class CityBuilder
{
    static readonly Color CellColor = Color.Hex(0x2E6FA8).Fade(.6f);

    /// <summary>Shows the cells to which nodes snap, around each of them.</summary>
    public bool showCell { get; set; }

    /// <param name="position">Where it stands.</param>
    /// <param name="description">What it is made of.</param>
    /// <param name="reset">Gives it its first shape, for which it needs its neighbours.</param>
    /// <returns>Its number.</returns>
    public int AddNode(Vector3 position, SurfaceDescription description, bool reset)
    {
        var node = description.CreateNode(position);
        node.SetOwner(this);
        Nodes.Add(node);
        if (reset)
            node.Reset(this);
        return Nodes.Count - 1;
    }

    /// <summary>Joins two nodes. Between two crossroads a road is built.</summary>
    /// <returns>The number of the road, or -1.</returns>
    public int AddConnection(int node1, int node2)
    {
        Node first = Nodes[node1], second = Nodes[node2];
        if (first.surf?.connection is not { } road)
        {
            first.AddConnection(node2, second);
            second.AddConnection(node1, first);
            return -1;
        }
        int id = AddNode((first.Position + second.Position) / 2, road, reset: false);
        var between = Nodes[id];
        between.AddConnection(node1, first);
        between.AddConnection(node2, second);
        first.AddConnection(id, between);
        second.AddConnection(id, between);
        between.Reset(this);
        return id;
    }

    public void RemoveConnection(int node1, int node2)
    {
        Nodes[node1].RemoveConnection(node2);
        Nodes[node2].RemoveConnection(node1);
    }

    /// <param name="index">Below 0 removes nothing.</param>
    /// <param name="validate">Removes the roads, too, that have lost an end.</param>
    public void RemoveNode(int index, bool validate)
    {
        if (index < 0)
            return;
        Nodes[index].DestroyPolygon();
        Nodes.RemoveAt(index);
        foreach (var node in Nodes)
            node.ForgetNode(index);
        while (validate && Nodes.FindIndex(node => !node.IsValid) is >= 0 and var broken)
            RemoveNode(broken, validate: false);
    }

    void IEditable.EditorUpdate()
    {
        if (!showCell)
            return;
        foreach (var node in Nodes)
            if (node.type == Node.NodeType.RoadNode)
                DrawCells(node.Position);
    }

    void DrawCells(Vector3 place)
    {
        const int Reach = 3;
        const float Cell = 1f / Node.PositionSnap, Length = 2 * Reach * Cell;
        // The grid is turned by an eighth.
        var (along, across) = (Vector3.Normalize(new(1, 0, 1)), Vector3.Normalize(new(1, 0, -1)));
        var corner = Object.WorldPosition + Node.snap(place.ToVector2()) - Reach * Cell * (along + across);
        for (int line = 0; line <= 2 * Reach; line++)
        {
            App.Debug.Line(corner + line * Cell * along, corner + line * Cell * along + Length * across, CellColor);
            App.Debug.Line(corner + line * Cell * across, corner + line * Cell * across + Length * along, CellColor);
        }
    }

    /// <summary>Removes everything.</summary>
    public void Clear()
    {
        foreach (var node in Nodes)
            node.DestroyPolygon();
        Nodes.Clear();
        Refresh();
    }
}
