namespace Corvane.Games;

/// <summary>Searches for a short and cheap path, beginning at the goal. Expensive cells are avoided, but not with long detours that save little.</summary>
/// <remarks>The data of the cells is stored only for an area around the start and the goal. The area grows if the search reaches its edge.</remarks>
sealed class PathSearch(Vector2Int start, Vector2Int last, Func<Vector2Int, float> priority)
{
    /// <summary>How far the searched area initially extends beyond the start and the goal, in cells.</summary>
    const int Margin = 24;

    /// <summary>The cells from which the search continues, sorted by <see cref="KeyOf"/>.</summary>
    readonly PriorityQueue<Vector2Int, ulong> _open = new();

    RectInt _area = new(Math.Min(start.x, last.x) - Margin, Math.Min(start.y, last.y) - Margin,
        Math.Abs(start.x - last.x) + 2 * Margin, Math.Abs(start.y - last.y) + 2 * Margin);

    Node[] _nodes = [];
    uint _added;

    struct Node
    {
        public float Cost;

        /// <summary>The direction in which the search entered the cell, as an index in <see cref="GridHelper.Directions"/> plus 1. 0 if not entered.</summary>
        public byte Step;

        /// <summary>Whether the search must still continue from the cell.</summary>
        public bool IsOpen;

        /// <summary>A number that increases with each cell added to the queue. Among equally cheap cells, the one with the lowest number comes first.</summary>
        public uint Order;
    }

    public Vector2Int[] Run()
    {
        _nodes = new Node[_area.width * _area.height];
        _nodes[_area.IndexOf(last)].IsOpen = true;
        _open.Enqueue(last, 0);
        while (true)
        {
            var cell = _open.Dequeue();
            if (cell.x == _area.x || cell.y == _area.y || cell.x == _area.xMax - 1 || cell.y == _area.yMax - 1)
                Grow();
            ref var node = ref _nodes[_area.IndexOf(cell)];
            // A cell is added again when a cheaper path to it is found. Only the cheapest entry counts, which comes first.
            if (!node.IsOpen)
                continue;
            if (cell == start)
                return ReadPath();
            node.IsOpen = false;
            for (byte step = 1; step <= GridHelper.Directions.Length; step++)
                Enter(cell + GridHelper.Directions[step - 1], node.Cost, step);
        }
    }

    void Enter(Vector2Int cell, float costBefore, byte step)
    {
        ref var node = ref _nodes[_area.IndexOf(cell)];
        bool isSeen = node.Step != 0 || cell == last;
        // The new path costs at least costBefore, because costs are never negative. So it can't be cheaper than the known path.
        if (isSeen && node.Cost <= costBefore)
            return;
        float cost = costBefore + priority(cell);
        if (isSeen && cost >= node.Cost)
            return;
        node = new() { Cost = cost, Step = step, IsOpen = true, Order = node.IsOpen ? node.Order : ++_added };
        _open.Enqueue(cell, KeyOf(cost + (Math.Abs(start.x - cell.x) + Math.Abs(start.y - cell.y)), node.Order));
    }

    /// <summary>Returns the number by which the queue sorts a cell: first by its estimated cost, then by its <see cref="Node.Order"/>.</summary>
    /// <remarks>The bits of non-negative floats sort like their values.</remarks>
    static ulong KeyOf(float estimate, uint order) => (ulong)BitConverter.SingleToUInt32Bits(estimate) << 32 | order;

    /// <summary>Doubles the width and height of the area for which data is stored. The previous area is then in its middle.</summary>
    void Grow()
    {
        var (area, nodes) = (_area, _nodes);
        _area = new(area.x - area.width / 2, area.y - area.height / 2, 2 * area.width, 2 * area.height);
        _nodes = new Node[4 * nodes.Length];
        foreach (var cell in area.Cells)
            _nodes[_area.IndexOf(cell)] = nodes[area.IndexOf(cell)];
    }

    Vector2Int[] ReadPath()
    {
        var path = new List<Vector2Int>();
        for (var cell = start; cell != last; path.Add(cell))
            cell -= GridHelper.Directions[_nodes[_area.IndexOf(cell)].Step - 1];
        return [.. path];
    }
}
