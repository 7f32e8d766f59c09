using System.Runtime.InteropServices;
using Corvane.Modules;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A puzzle board. Columns count from the left, rows from the top, and pieces fall towards the higher rows.</summary>
public sealed class BlastField : ISelfSerializer
{
    /// <summary>In the order in which all rules look at them.</summary>
    public static readonly Vector2Int[] neighbors = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    /// <summary>Before the cells come the width and the height.</summary>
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

    /// <summary>There is no board: a single cell is none.</summary>
    public bool IsEmpty => _tiles.Length < Header + 2;

    /// <summary>Column by column, each from the bottom up.</summary>
    public IEnumerable<(BlastTile tile, Vector2Int position)> TilesAndPositions
    {
        get
        {
            for (int x = 0; x < width; x++)
                for (int y = height - 1; y >= 0; y--)
                    yield return (this[x, y], new(x, y));
        }
    }

    /// <summary>A cell of the board; outside of it use <see cref="GetTile(Vector2Int)"/>.</summary>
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

    /// <summary>Nothing lies outside the board.</summary>
    public BlastTile GetTile(int x, int y) => InField(x, y) ? this[x, y] : BlastTile.Empty;

    public BlastTile GetTile(Vector2Int position) => GetTile(position.x, position.y);

    /// <summary>The cells with that piece, in the order of <see cref="TilesAndPositions"/>.</summary>
    public IEnumerable<Vector2Int> GetTilePositions(FileId tileId) =>
        TilesAndPositions.Where(cell => cell.tile.Id == tileId).Select(cell => cell.position);

    /// <inheritdoc cref="GetTilePositions"/>
    public IEnumerable<Vector2Int> GetEffectPositions(FileId effectId) =>
        TilesAndPositions.Where(cell => cell.tile.EffectId == effectId).Select(cell => cell.position);

    /// <summary>Adds the group of equal pieces that a cell belongs to, that cell first. Effects and states don't divide it.</summary>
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

    /// <summary>Swaps pieces in pairs, and lays two equal ones side by side if it can.</summary>
    /// <param name="movable">The cells whose pieces may move, at least two. They are used up.</param>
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
            stored = NoCells; // A board of the wrong size would fail at every tap.
        changed |= !stored.AsSpan().SequenceEqual(_tiles);
        _tiles = stored;
    }

    /// <summary>Two cells whose pieces changed places.</summary>
    [SharedSerializable]
    public readonly record struct ReshuffledItem(Vector2Int from, Vector2Int to);
}
