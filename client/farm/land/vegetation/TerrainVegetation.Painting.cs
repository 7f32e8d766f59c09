using Corvane.World;

namespace Corvane.Farm;

// The grid itself: how it is painted, and how it keeps what is painted when it grows.
public sealed partial class TerrainVegetation
{
    byte _spriteCount;
    int _dataWidth, _dataHeight;

    /// <summary>Changes how thick a kind grows on a cell.</summary>
    /// <param name="index">Of the cell's first kind.</param>
    /// <param name="sprite">The kind.</param>
    /// <param name="depth">From 0 to 1.</param>
    public delegate void Operation(int index, int sprite, float depth);

    /// <summary>The step in which it grows, in cells.</summary>
    public int expander { get; set; }

    public void AddOperation(int index, int sprite, float depth) => data[index + sprite] = (byte)Math.Clamp(data[index + sprite] + 255 * depth, 0, 255);

    public void RemoveOperation(int index, int sprite, float depth) => AddOperation(index, sprite, -depth);

    /// <summary>Brings the data in line with the grid's size and kinds. What is painted stays on its cell.</summary>
    public void UpdateResizeBuffer()
    {
        int kinds = sprites.Length;
        if ((_dataWidth, _dataHeight, _spriteCount) == (worldRect.width, worldRect.height, (byte)kinds))
            return;
        Move(_spriteCount == 0 ? kinds : _spriteCount, default);
        _spriteCount = (byte)kinds;
    }

    /// <summary>Grows on the side to which the offset points. What is painted stays where it is in the world.</summary>
    public void AddBorder(Vector2Int offset)
    {
        var low = new Vector2Int(Math.Min(offset.x, 0), Math.Min(offset.y, 0));
        (_dataWidth, _dataHeight) = OldSize;
        worldRect = new(worldRect.x + low.x, worldRect.y + low.y, worldRect.width + Math.Abs(offset.x), worldRect.height + Math.Abs(offset.y));
        Move(_spriteCount, low);
    }

    /// <summary>Paints a round spot, strongest in its middle.</summary>
    /// <param name="position">Its middle, on the ground.</param>
    /// <param name="radius">In cells.</param>
    /// <param name="sprite">The kind.</param>
    /// <param name="depth">In the middle.</param>
    /// <param name="operation">What happens to each cell.</param>
    public void ApplyBrush(Vector2 position, float radius, int sprite, float depth, Operation operation)
    {
        UpdateResizeBuffer();
        foreach (var (cell, weight) in Brush.Cells(position / worldScale - new Vector2(worldRect.x, worldRect.y), radius, new(worldRect.width, worldRect.height)))
            operation((cell.x + worldRect.width * cell.y) * _spriteCount, sprite, weight * depth);
    }

    public void Clear()
    {
        Array.Clear(data);
        Refresh();
    }

    (int, int) OldSize => (_dataWidth < 1 ? worldRect.width : _dataWidth, _dataHeight < 1 ? worldRect.height : _dataHeight);

    /// <summary>Lays the old cells into a grid of the new size.</summary>
    /// <param name="oldKinds">How many the data holds.</param>
    /// <param name="offset">From a new cell to the old one at the same place.</param>
    void Move(int oldKinds, Vector2Int offset)
    {
        var (oldWidth, oldHeight) = OldSize;
        int kinds = sprites.Length, copied = Math.Min(oldKinds, kinds);
        byte[] before = data;
        data = new byte[worldRect.width * worldRect.height * kinds];
        for (int y = 0; y < worldRect.height; y++)
            for (int x = 0; x < worldRect.width; x++)
            {
                int oldX = x + offset.x, oldY = y + offset.y, from = (oldX + oldY * oldWidth) * oldKinds;
                if (oldX >= 0 && oldY >= 0 && oldX < oldWidth && oldY < oldHeight && from + copied <= before.Length)
                    before.AsSpan(from, copied).CopyTo(data.AsSpan((x + y * worldRect.width) * kinds));
            }
        (_dataWidth, _dataHeight) = (worldRect.width, worldRect.height);
    }
}
