using System.Runtime.InteropServices;
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>The cells that the player has opened in a field. The field's settings aren't stored here, so callers pass them to each method.</summary>
public sealed class GoldDiggerFieldProgress : ISelfSerializer
{
    /// <summary>The offsets to the adjacent cells: up, right, down, left.</summary>
    public static readonly Vector2Int[] Lines = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    /// <summary>The offsets to the diagonal neighbours, clockwise from the upper left.</summary>
    public static readonly Vector2Int[] Corners = [new(-1, 1), new(1, 1), new(1, -1), new(-1, -1)];

    /// <summary>The open cells of each row, beginning with the lowest row. Bit x is set if the cell in column x is open.</summary>
    /// <remarks>Rows that were added to the field later are missing until the player opens a cell there.</remarks>
    ushort[] _cells = [];

    public GoldDiggerFieldProgress()
    {
    }

    public GoldDiggerFieldProgress(FieldSettings settings) => _cells = new ushort[settings.rowMasks.Length];

    public enum CellState
    {
        /// <summary>The field has no cell at this position.</summary>
        Empty = 0,
        Closed = 1,
        Open = 2,
    }

    public CellState GetCellState(FieldSettings settings, int x, int y)
    {
        if (x is < 0 or >= FieldSettings.MAX_ROW_LENGTH || !IsSet(settings.rowMasks.ElementAtOrDefault(y), x))
            return CellState.Empty;
        return IsSet(_cells.ElementAtOrDefault(y), x) ? CellState.Open : CellState.Closed;
    }

    public bool CanOpenCell(FieldSettings settings, int x, int y) => GetCellState(settings, x, y) == CellState.Closed;

    public bool HasClosedCells(FieldSettings settings)
    {
        for (int y = 0; y < settings.rowMasks.Length; y++)
            if ((settings.rowMasks[y] & ~_cells.ElementAtOrDefault(y) & ushort.MaxValue) != 0)
                return true;
        return false;
    }

    public void OpenCell(FieldSettings settings, int x, int y)
    {
        switch (GetCellState(settings, x, y))
        {
            case CellState.Closed:
                if (y >= _cells.Length)
                    Array.Resize(ref _cells, y + 1);
                _cells[y] |= (ushort)(1 << x);
                break;
            case CellState.Open:
                RequestBase.Fail($"Cell with x={x}, y={y} is already opened");
                break;
            default:
                RequestBase.Fail($"Field does not have cell with x={x}, y={y}");
                break;
        }
    }

    /// <summary>Returns which neighbours of a cell are open, as two bit masks.</summary>
    /// <returns>
    /// Lines: one bit for each entry of <see cref="Lines"/>, lowest bit first. 1 means open.
    /// Corners: two bits for each entry of <see cref="Corners"/>, highest bits first. Binary 10 means open, 01 means not open.
    /// </returns>
    public (int Lines, int Corners) GetNeighborsMask(FieldSettings settings, int x, int y)
    {
        int lines = 0, corners = 0;
        for (int i = 0; i < Lines.Length; i++)
        {
            if (IsOpen(Lines[i]))
                lines |= 1 << i;
            corners = (corners << 2) | (IsOpen(Corners[i]) ? 2 : 1);
        }
        return (lines, corners);

        bool IsOpen(Vector2Int offset) => GetCellState(settings, x + offset.x, y + offset.y) == CellState.Open;
    }

    public void Serialize(BsonWriter writer) => writer.WriteBinaryData(new BsonBinaryData(MemoryMarshal.AsBytes(_cells.AsSpan()).ToArray()));

    public void Deserialize(BsonReader reader, ref bool changed)
    {
        byte[] stored = reader.ReadBinaryData().Bytes;
        var cells = new ushort[(stored.Length + 1) / 2];
        stored.CopyTo(MemoryMarshal.AsBytes(cells.AsSpan()));
        changed |= !cells.AsSpan().SequenceEqual(_cells);
        _cells = cells;
    }

    public bool ShouldSerialize() => true;

    static bool IsSet(int row, int x) => (row >> x & 1) != 0;
}
