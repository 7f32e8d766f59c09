namespace Corvane.Games;

/// <summary>Searches for a short and cheap path, beginning at the goal. Expensive cells are avoided, but not with long detours that save little.</summary>
/// <remarks>The data of the cells is stored only for an area around the start and the goal. The area grows if the search reaches its edge.</remarks>
sealed class PathSearch(Vector2Int start, Vector2Int last, Func<Vector2Int, float> priority)
{
    /// <summary>How far the searched area initially extends beyond the start and the goal, in cells.</summary>
    const int Margin = 24;

    Node[] _nodes = [];
    int _left, _bottom, _width, _height;

    /// <summary>The cells from which the search continues, as a binary heap. The cheapest cell comes first.</summary>
    (ulong Key, int Node)[] _heap = new (ulong, int)[256];
    int _count;
    uint _added;

    struct Node
    {
        public float Cost;

        /// <summary>The direction in which the search entered the cell, as an index in <see cref="GridHelper.Directions"/> plus 1. 0 if not entered.</summary>
        public byte Step;

        /// <summary>A number that increases with each cell added to the heap. Among equally cheap cells, the one with the lowest number comes first.</summary>
        public uint Order;

        /// <summary>The cell's index in the heap plus 1, or 0 if the cell isn't in the heap.</summary>
        public int HeapIndex;
    }

    public Vector2Int[] Run()
    {
        SetWindow(
            Math.Min(start.x, last.x) - Margin,
            Math.Min(start.y, last.y) - Margin,
            Math.Abs(start.x - last.x) + 2 * Margin,
            Math.Abs(start.y - last.y) + 2 * Margin);
        Add(IndexOf(last), 0);
        while (true)
        {
            int node = RemoveFirst();
            Vector2Int cell = new(_left + node / _height, _bottom + node % _height);
            if (cell == start)
                return ReadPath();
            if (cell.x == _left || cell.y == _bottom || cell.x == _left + _width - 1 || cell.y == _bottom + _height - 1)
            {
                Grow();
                node = IndexOf(cell);
            }
            float cost = _nodes[node].Cost;
            for (byte step = 1; step <= GridHelper.Directions.Length; step++)
                Enter(cell + GridHelper.Directions[step - 1], cost, step);
        }
    }

    void Enter(Vector2Int cell, float costBefore, byte step)
    {
        int index = IndexOf(cell);
        ref var node = ref _nodes[index];
        bool isSeen = node.Step != 0 || cell == last;
        // The new path costs at least costBefore, because costs are never negative. So it can't be cheaper than the known path.
        if (isSeen && node.Cost <= costBefore)
            return;
        float cost = costBefore + priority(cell);
        if (isSeen && cost >= node.Cost)
            return;
        (node.Cost, node.Step) = (cost, step);
        float estimate = cost + (Math.Abs(start.x - cell.x) + Math.Abs(start.y - cell.y));
        if (node.HeapIndex == 0)
            Add(index, estimate);
        else
            Rise(node.HeapIndex - 1, (KeyOf(estimate, node.Order), index));
    }

    Vector2Int[] ReadPath()
    {
        var path = new List<Vector2Int>();
        for (var cell = start; cell != last; path.Add(cell))
            cell -= GridHelper.Directions[_nodes[IndexOf(cell)].Step - 1];
        return [.. path];
    }

    int IndexOf(Vector2Int cell) => (cell.x - _left) * _height + cell.y - _bottom;

    void SetWindow(int left, int bottom, int width, int height)
    {
        (_left, _bottom, _width, _height) = (left, bottom, width, height);
        _nodes = new Node[width * height];
    }

    /// <summary>Doubles the width and height of the area for which data is stored. The previous area is then in its middle.</summary>
    void Grow()
    {
        var (nodes, width, height) = (_nodes, _width, _height);
        int right = width / 2, up = height / 2;
        SetWindow(_left - right, _bottom - up, 2 * width, 2 * height);
        for (int column = 0; column < width; column++)
            Array.Copy(nodes, column * height, _nodes, (column + right) * _height + up, height);
        for (int i = 0; i < _count; i++)
            _heap[i].Node = (_heap[i].Node / height + right) * _height + _heap[i].Node % height + up;
    }

    /// <summary>Returns the number by which the heap sorts a cell: first by its estimated cost, then by its <see cref="Node.Order"/>.</summary>
    /// <remarks>The bits of non-negative floats sort like their values.</remarks>
    static ulong KeyOf(float estimate, uint order) => (ulong)BitConverter.SingleToUInt32Bits(estimate) << 32 | order;

    void Add(int node, float estimate)
    {
        if (_count == _heap.Length)
            Array.Resize(ref _heap, 2 * _count);
        _nodes[node].Order = ++_added;
        Rise(_count++, (KeyOf(estimate, _added), node));
    }

    int RemoveFirst()
    {
        int first = _heap[0].Node;
        _nodes[first].HeapIndex = 0;
        var moved = _heap[--_count];
        int index = 0;
        while (2 * index + 1 < _count)
        {
            int child = 2 * index + 1;
            if (child + 1 < _count && _heap[child + 1].Key < _heap[child].Key)
                child++;
            if (moved.Key <= _heap[child].Key)
                break;
            Put(index, _heap[child]);
            index = child;
        }
        if (_count > 0)
            Put(index, moved);
        return first;
    }

    void Rise(int index, (ulong Key, int Node) item)
    {
        while (index > 0 && item.Key < _heap[(index - 1) / 2].Key)
        {
            Put(index, _heap[(index - 1) / 2]);
            index = (index - 1) / 2;
        }
        Put(index, item);
    }

    void Put(int index, (ulong Key, int Node) item)
    {
        _heap[index] = item;
        _nodes[item.Node].HeapIndex = index + 1;
    }
}
