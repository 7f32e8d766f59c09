namespace Corvane.Games;

/// <summary>Searches for a short and cheap path with the A* algorithm, from the goal back to the start.</summary>
/// <remarks>
/// The estimate for the rest of the path is 1 for each cell, which is too much over free cells. So the search makes no long detours that save little.
/// The data of the cells is stored only for an area around the start and the goal. The area grows if the search reaches its edge.
/// </remarks>
/// <param name="getCost">Returns the cost of entering a cell. It is finite even for closed cells, so there is always a path and the search ends.</param>
sealed class PathSearch(Vector2Int start, Vector2Int goal, Func<Vector2Int, float> getCost)
{
    /// <summary>How far the searched area initially extends beyond the start and the goal, in cells.</summary>
    const int Margin = 24;

    /// <summary>The cells from which the search continues, sorted by their estimated cost, then by their <see cref="Node.Order"/>.</summary>
    readonly PriorityQueue<Vector2Int, ulong> _open = new();

    RectInt _area = new(Math.Min(start.x, goal.x) - Margin, Math.Min(start.y, goal.y) - Margin,
        Math.Abs(start.x - goal.x) + 2 * Margin, Math.Abs(start.y - goal.y) + 2 * Margin);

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

    /// <summary>Returns the cells of the path after the start, up to and including the goal.</summary>
    public Vector2Int[] Run()
    {
        _nodes = new Node[_area.width * _area.height];
        _nodes[_area.IndexOf(goal)].IsOpen = true;
        _open.Enqueue(goal, 0);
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
        bool isSeen = node.Step != 0 || cell == goal;
        // The new path can't be cheaper, because costs are never negative. This saves many calls of getCost.
        if (isSeen && node.Cost <= costBefore)
            return;
        float cost = costBefore + getCost(cell);
        if (isSeen && cost >= node.Cost)
            return;
        node = new() { Cost = cost, Step = step, IsOpen = true, Order = node.IsOpen ? node.Order : ++_added };
        float estimate = cost + (Math.Abs(start.x - cell.x) + Math.Abs(start.y - cell.y));
        // The bits of non-negative floats sort like their values.
        _open.Enqueue(cell, (ulong)BitConverter.SingleToUInt32Bits(estimate) << 32 | node.Order);
    }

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
        for (var cell = start; cell != goal; path.Add(cell))
            cell -= GridHelper.Directions[_nodes[_area.IndexOf(cell)].Step - 1];
        return [.. path];
    }
}
