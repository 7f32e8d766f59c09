namespace Corvane.Games;

/// <summary>A set of cells, stored as one bit for each cell of an area.</summary>
/// <param name="cells">The area. The set can also contain the cells directly around the area, because searches look one cell beyond the edge.</param>
public sealed class CellSet(RectInt cells) : IEnumerable<Vector2Int>
{
    readonly int _height = cells.height + 2;
    readonly ulong[] _bits = new ulong[((cells.width + 2) * (cells.height + 2) + 63) / 64];

    public bool Contains(Vector2Int cell)
    {
        int index = IndexOf(cell);
        return (_bits[index >> 6] >> index & 1) != 0;
    }

    /// <returns>False if the set already contained the cell.</returns>
    public bool Add(Vector2Int cell)
    {
        int index = IndexOf(cell);
        ulong bit = 1ul << index;
        if ((_bits[index >> 6] & bit) != 0)
            return false;
        _bits[index >> 6] |= bit;
        return true;
    }

    public void Clear() => Array.Clear(_bits);

    public IEnumerator<Vector2Int> GetEnumerator()
    {
        for (int word = 0; word < _bits.Length; word++)
            for (ulong rest = _bits[word]; rest != 0; rest &= rest - 1)
            {
                int index = word * 64 + BitOperations.TrailingZeroCount(rest);
                yield return new(index / _height - 1 + cells.x, index % _height - 1 + cells.y);
            }
    }

    System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => GetEnumerator();

    int IndexOf(Vector2Int cell) => (cell.x - cells.x + 1) * _height + cell.y - cells.y + 1;
}
