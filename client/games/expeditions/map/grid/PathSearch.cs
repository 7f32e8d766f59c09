namespace Corvane.Games;

/// <summary>One search for a way, from the goal back to the start. What it knows of each cell lies in a window that grows with it.</summary>
sealed class PathSearch(Vector2Int start, Vector2Int last, Func<Vector2Int, float> priority)
{
    /// <summary>Cells around the start and the goal that it begins with.</summary>
    const int Margin = 24;

    Node[] _nodes = [];
    int _left, _bottom, _width, _height;

    /// <summary>The open cells, cheapest first. Of equal ones the first to be added comes first.</summary>
    (ulong Key, int Node)[] _heap = new (ulong, int)[256];
    int _count;
    uint _added;

    struct Node
    {
        public float Cost;

        /// <summary>The step that led here from the goal's side, by its number from 1 on. 0: never seen.</summary>
        public byte Step;

        /// <summary>When it was added to the heap.</summary>
        public uint Order;

        /// <summary>Its place in the heap, from 1 on. 0: it isn't there.</summary>
        public int Place;
    }

    public Vector2Int[] Run()
    {
        SetWindow(Math.Min(start.x, last.x) - Margin, Math.Min(start.y, last.y) - Margin, Math.Abs(start.x - last.x) + 2 * Margin, Math.Abs(start.y - last.y) + 2 * Margin);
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
        // No way is better than one that costs nothing.
        if (isSeen && node.Cost <= costBefore)
            return;
        float cost = costBefore + priority(cell);
        if (isSeen && cost >= node.Cost)
            return;
        (node.Cost, node.Step) = (cost, step);
        float estimate = cost + (Math.Abs(start.x - cell.x) + Math.Abs(start.y - cell.y));
        if (node.Place == 0)
            Add(index, estimate);
        else
            Rise(node.Place - 1, (KeyOf(estimate, node.Order), index));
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

    /// <summary>Twice as wide and as high, with all that is known in its middle.</summary>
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

    /// <summary>Numbers that aren't negative have the order of their bits.</summary>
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
        _nodes[first].Place = 0;
        var moved = _heap[--_count];
        int place = 0;
        while (2 * place + 1 < _count)
        {
            int child = 2 * place + 1;
            if (child + 1 < _count && _heap[child + 1].Key < _heap[child].Key)
                child++;
            if (moved.Key <= _heap[child].Key)
                break;
            Put(place, _heap[child]);
            place = child;
        }
        if (_count > 0)
            Put(place, moved);
        return first;
    }

    void Rise(int place, (ulong Key, int Node) item)
    {
        while (place > 0 && item.Key < _heap[(place - 1) / 2].Key)
        {
            Put(place, _heap[(place - 1) / 2]);
            place = (place - 1) / 2;
        }
        Put(place, item);
    }

    void Put(int place, (ulong Key, int Node) item)
    {
        _heap[place] = item;
        _nodes[item.Node].Place = place + 1;
    }
}
