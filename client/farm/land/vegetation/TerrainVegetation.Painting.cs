using Corvane.World;

namespace Corvane.Farm;

// Editing of the grid: changes its densities, and keeps them when the grid is enlarged. The game itself only calls UpdateResizeBuffer.
public sealed partial class TerrainVegetation
{
    /// <summary>The layout of <see cref="data"/>. Null for data that was just loaded, because that should have the layout of the grid.</summary>
    Layout? _dataLayout;

    /// <summary>Changes the density of one kind of plant in a cell.</summary>
    /// <param name="index">The index of the cell's first byte in <see cref="data"/>.</param>
    /// <param name="sprite">The index of the kind in <see cref="sprites"/>.</param>
    /// <param name="depth">The size of the change, from 0 to 1.</param>
    public delegate void Operation(int index, int sprite, float depth);

    /// <summary>The number of cells by which editing tools enlarge the grid at a time. The game doesn't use it.</summary>
    public int expander { get; set; }

    /// <summary>The layout that the data must have for the current size of the grid and the current kinds of plants.</summary>
    Layout GridLayout => new(worldRect.width, worldRect.height, sprites.Length);

    // The two operations for ApplyBrush.
    public void AddOperation(int index, int sprite, float depth) => data[index + sprite] = (byte)Math.Clamp(data[index + sprite] + 255 * depth, 0, 255);
    public void RemoveOperation(int index, int sprite, float depth) => AddOperation(index, sprite, -depth);

    /// <summary>Adapts the data to the current size of the grid and to the number of kinds. Each cell keeps its densities.</summary>
    public void UpdateResizeBuffer()
    {
        // Loaded data is rearranged, too, because it may be too short.
        if (_dataLayout != GridLayout)
            Rearrange(_dataLayout ?? GridLayout, default);
    }

    /// <summary>Adds rows and columns of empty cells to the grid. The existing densities keep their positions in the world.</summary>
    /// <param name="offset">The number of cells to add along x and z. Negative numbers add them at the lower end of the axis.</param>
    public void AddBorder(Vector2Int offset)
    {
        // The cells that are added at the lower end of each axis also move the origin of the grid.
        var low = new Vector2Int(Math.Min(offset.x, 0), Math.Min(offset.y, 0));
        // Determined first, because GridLayout depends on worldRect.
        var old = _dataLayout ?? GridLayout;
        worldRect = new(worldRect.x + low.x, worldRect.y + low.y, worldRect.width + Math.Abs(offset.x), worldRect.height + Math.Abs(offset.y));
        Rearrange(old, low);
    }

    /// <summary>Changes the density of one kind of plant in a round spot, most at its centre. Call Refresh to show the change.</summary>
    /// <param name="position">The centre of the spot, in world units along x and z.</param>
    /// <param name="radius">The radius of the spot, in cells.</param>
    /// <param name="depth">The size of the change at the centre, from 0 to 1.</param>
    public void ApplyBrush(Vector2 position, float radius, int sprite, float depth, Operation operation)
    {
        UpdateResizeBuffer();
        var center = position / worldScale - new Vector2(worldRect.x, worldRect.y);
        foreach (var (cell, weight) in Brush.Cells(center, radius, new(worldRect.width, worldRect.height)))
            operation(GridLayout.IndexOf(cell.x, cell.y), sprite, weight * depth);
    }

    public void Clear()
    {
        Array.Clear(data);
        Refresh();
    }

    /// <summary>Copies the densities into an array for the current grid. Cells that the old array doesn't contain are empty.</summary>
    /// <param name="offset">The vector from a cell's coordinates in the new grid to those of the same cell in the old grid.</param>
    void Rearrange(Layout old, Vector2Int offset)
    {
        var layout = GridLayout;
        int kinds = Math.Min(old.Kinds, layout.Kinds);
        byte[] before = data;
        data = new byte[layout.Width * layout.Height * layout.Kinds];
        for (int y = 0; y < layout.Height; y++)
            for (int x = 0; x < layout.Width; x++)
            {
                int oldX = x + offset.x, oldY = y + offset.y;
                int from = old.IndexOf(oldX, oldY);
                bool existed = oldX >= 0 && oldY >= 0 && oldX < old.Width && oldY < old.Height;
                if (existed && from + kinds <= before.Length)
                    before.AsSpan(from, kinds).CopyTo(data.AsSpan(layout.IndexOf(x, y)));
            }
        _dataLayout = layout;
    }

    /// <summary>The size of the grid in cells, and the number of kinds of plants.</summary>
    readonly record struct Layout(int Width, int Height, int Kinds)
    {
        /// <summary>Returns the index of a cell's first byte. The cell has one byte for each kind.</summary>
        public int IndexOf(int x, int y) => (x + y * Width) * Kinds;
    }
}
