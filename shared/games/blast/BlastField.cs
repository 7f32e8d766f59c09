using System.Runtime.InteropServices;
using Corvane.Modules;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>The board of the tile puzzle. Columns count from the left and rows from the top, so tiles fall towards higher row numbers.</summary>
public sealed class BlastField : ISelfSerializer
{
    /// <summary>The offsets to the four adjacent cells. All rules of the puzzle use them in this order.</summary>
    public static readonly Vector2Int[] neighbors = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    /// <summary>The number of values in <see cref="_tiles"/> before the cells: the width and the height.</summary>
    const int Header = 2;

    static readonly short[] NoCells = [0, 0];

    short[] _tiles = NoCells;

    public BlastField()
    {
    }

    public BlastField(int width, int height)
    {
        _tiles = new short[width * height + Header];
        _tiles[0] = (short)width;
        _tiles[1] = (short)height;
    }

    public short width => _tiles[0];
    public short height => _tiles[1];
    public Vector2Int FieldSize => new(width, height);

    /// <summary>Whether there is no board. A real board has at least two cells.</summary>
    public bool IsEmpty => _tiles.Length < Header + 2;

    /// <summary>All cells with their tiles, column by column, each from the bottom up.</summary>
    public IEnumerable<(BlastTile tile, Vector2Int position)> TilesAndPositions
    {
        get
        {
            for (int x = 0; x < width; x++)
                for (int y = height - 1; y >= 0; y--)
                    yield return (this[x, y], new(x, y));
        }
    }

    /// <summary>The tile in a cell. The position must be on the board. For other positions, use <see cref="GetTile(Vector2Int)"/>.</summary>
    public BlastTile this[int x, int y]
    {
        get => new(_tiles[Header + x + y * width]);
        set => _tiles[Header + x + y * width] = value.value;
    }

    public BlastTile this[Vector2Int position]
    {
        get => this[position.x, position.y];
        set => this[position.x, position.y] = value;
    }

    public bool InField(int x, int y) => x >= 0 && x < width && y >= 0 && y < height;

    /// <summary>Returns the tile in a cell, or an empty tile for positions outside the board.</summary>
    public BlastTile GetTile(int x, int y) => InField(x, y) ? this[x, y] : BlastTile.Empty;

    public BlastTile GetTile(Vector2Int position) => GetTile(position.x, position.y);

    /// <summary>Returns the positions of all tiles of one kind, in the order of <see cref="TilesAndPositions"/>.</summary>
    public IEnumerable<Vector2Int> GetTilePositions(FileId tileId) =>
        TilesAndPositions.Where(cell => cell.tile.Id == tileId).Select(cell => cell.position);

    /// <summary>Returns the positions of all cells with an effect, in the order of <see cref="TilesAndPositions"/>.</summary>
    public IEnumerable<Vector2Int> GetEffectPositions(FileId effectId) =>
        TilesAndPositions.Where(cell => cell.tile.EffectId == effectId).Select(cell => cell.position);

    /// <summary>Adds the positions of the block of equal tiles around a cell to a list. The cell itself comes first.</summary>
    /// <param name="tileId">The kind of tile. Effects and states don't matter.</param>
    /// <param name="position">The cell from which the search starts.</param>
    /// <param name="collected">The list. Cells that it already contains are left out.</param>
    public void CollectSameNeighbors(FileId tileId, Vector2Int position, List<Vector2Int> collected)
    {
        bool[] known = new bool[width * height];
        foreach (var cell in collected)
            known[cell.x + cell.y * width] = true;

        var open = new Stack<Vector2Int>();
        open.Push(position);
        while (open.TryPop(out var cell))
        {
            if (!InField(cell.x, cell.y) || known[cell.x + cell.y * width] || this[cell].Id != tileId)
                continue;
            known[cell.x + cell.y * width] = true;
            collected.Add(cell);
            for (int i = neighbors.Length - 1; i >= 0; i--)
                open.Push(cell + neighbors[i]);
        }
    }

    /// <summary>Shuffles tiles by swapping them in pairs. If possible, two equal tiles are adjacent afterwards, so that the player can remove them.</summary>
    /// <param name="movable">The positions of at least two tiles that may move. The method removes positions from this list.</param>
    public List<ReshuffledItem> ReshuffleField(List<Vector2Int> movable)
    {
        int count = movable.Count / 2;
        var swaps = new List<ReshuffledItem>(count);
        bool paired = false;
        while (swaps.Count < count)
        {
            Vector2Int from, to;
            do
            {
                from = movable[RNG.Instance.Range(0, movable.Count)];
                to = movable[RNG.Instance.Range(0, movable.Count)];
            }
            while (from == to);
            Swap(from, to);
            if (paired)
                continue;

            var beside = neighbors.Select(offset => to + offset).Where(movable.Contains).ToList();
            if (beside.Count == 0)
                continue;
            int equal = movable.FindIndex(cell => this[cell].Id == this[to].Id && !beside.Contains(cell));
            if (equal < 0)
                continue;
            Swap(movable[equal], beside[RNG.Instance.Range(0, beside.Count)]);
            paired = true;
        }
        return swaps;

        void Swap(Vector2Int a, Vector2Int b)
        {
            (this[a], this[b]) = (this[a].WithPiece(this[b]), this[b].WithPiece(this[a]));
            movable.Remove(a);
            movable.Remove(b);
            swaps.Add(new(a, b));
        }
    }

    public bool ShouldSerialize() => !IsEmpty;

    public void Serialize(BsonWriter writer) => writer.WriteBytes(MemoryMarshal.AsBytes<short>(_tiles).ToArray());

    public void Deserialize(BsonReader reader, ref bool changed)
    {
        short[] stored = MemoryMarshal.Cast<byte, short>(reader.ReadBytes()).ToArray();
        if (stored.Length < Header || stored[0] < 0 || stored[1] < 0 || stored.Length != stored[0] * stored[1] + Header)
            stored = NoCells; // A board of the wrong size would cause an error at each click.
        changed |= !stored.AsSpan().SequenceEqual(_tiles);
        _tiles = stored;
    }

    /// <summary>Two cells whose tiles were swapped.</summary>
    [SharedSerializable]
    public readonly record struct ReshuffledItem(Vector2Int from, Vector2Int to);
}
