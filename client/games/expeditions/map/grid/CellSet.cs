using System.Collections;
using Bits = System.Collections.BitArray;

namespace Corvane.Games;

/// <summary>A set of cells, stored as one bit for each cell of an area.</summary>
/// <param name="cells">The area. The set can also contain the cells directly around the area, because searches look one cell beyond the edge.</param>
public sealed class CellSet(RectInt cells) : IEnumerable<Vector2Int>
{
    readonly int _height = cells.height + 2;
    readonly Bits _bits = new((cells.width + 2) * (cells.height + 2));

    public bool Contains(Vector2Int cell) => _bits[IndexOf(cell)];

    /// <returns>False if the set already contained the cell.</returns>
    public bool Add(Vector2Int cell)
    {
        int index = IndexOf(cell);
        bool isNew = !_bits[index];
        _bits[index] = true;
        return isNew;
    }

    public void Clear() => _bits.SetAll(false);

    public IEnumerator<Vector2Int> GetEnumerator()
    {
        for (int index = 0; index < _bits.Length; index++)
            if (_bits[index])
                yield return new(index / _height - 1 + cells.x, index % _height - 1 + cells.y);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    int IndexOf(Vector2Int cell) => (cell.x - cells.x + 1) * _height + cell.y - cells.y + 1;
}
