using Corvane.World;

namespace Corvane.Farm;

// The methods of editing tools, which paint plants on the grid and enlarge it. The game itself only calls UpdateResizeBuffer.
public sealed partial class TerrainVegetation
{
    /// <summary>The layout of <see cref="data"/>. Null for data that was just loaded, because that should have the layout of the grid.</summary>
    Layout? _dataLayout;

    /// <summary>Changes the density of one kind of plant in a cell by a fraction of the maximum.</summary>
    /// <param name="index">The index of the cell's first byte in <see cref="data"/>.</param>
    public delegate void Operation(int index, int sprite, float depth);

    /// <summary>The number of cells by which an editing tool enlarges the grid at a time.</summary>
    public int expander { get; set; }

    /// <summary>The layout that the data must have for the current size of the grid and the current kinds of plants.</summary>
    Layout GridLayout => new(worldRect.width, worldRect.height, sprites.Length);

    /// <summary>Changes the density of one kind of plant in a round spot, most at its centre. Call Refresh to show the change.</summary>
    /// <param name="position">The centre of the spot, in world units along x and z.</param>
    /// <param name="radius">The radius of the spot, in cells.</param>
    /// <param name="depth">The size of the change at the centre, from 0 to 1.</param>
    /// <param name="operation"><see cref="AddOperation"/> or <see cref="RemoveOperation"/>.</param>
    public void ApplyBrush(Vector2 position, float radius, int sprite, float depth, Operation operation)
    {
        UpdateResizeBuffer();
        var center = position / worldScale - new Vector2(worldRect.x, worldRect.y);
        foreach (var (cell, weight) in Brush.Cells(center, radius, new(worldRect.width, worldRect.height)))
            operation(GridLayout.IndexOf(cell.x, cell.y), sprite, weight * depth);
    }

    public void AddOperation(int index, int sprite, float depth) => data[index + sprite] = (byte)Math.Clamp(data[index + sprite] + 255 * depth, 0, 255);
    public void RemoveOperation(int index, int sprite, float depth) => AddOperation(index, sprite, -depth);

    public void Clear()
    {
        Array.Clear(data);
        Refresh();
    }

    /// <summary>Adds rows and columns of empty cells to the grid. The existing densities keep their positions in the world.</summary>
    /// <param name="offset">The number of cells to add along x and z. Negative numbers add them at the lower end of the axis.</param>
    public void AddBorder(Vector2Int offset)
    {
        var old = _dataLayout ?? GridLayout;
        int left = Math.Max(-offset.x, 0), bottom = Math.Max(-offset.y, 0);
        worldRect = new(worldRect.x - left, worldRect.y - bottom, worldRect.width + Math.Abs(offset.x), worldRect.height + Math.Abs(offset.y));
        Rearrange(old, left, bottom);
    }

    /// <summary>Adapts the data to the current size of the grid and to the number of kinds. Each cell keeps its densities.</summary>
    public void UpdateResizeBuffer()
    {
        // Loaded data is rearranged, too, because it may be too short.
        if (_dataLayout != GridLayout)
            Rearrange(_dataLayout ?? GridLayout);
    }

    /// <summary>Copies the densities into an array for the current grid. New cells are empty.</summary>
    /// <param name="left">The number of new columns before the first old one.</param>
    /// <param name="bottom">The number of new rows before the first old one.</param>
    void Rearrange(Layout old, int left = 0, int bottom = 0)
    {
        var layout = GridLayout;
        byte[] before = data;
        Array.Resize(ref before, old.Length);
        data = new byte[layout.Length];
        int kinds = Math.Min(old.Kinds, layout.Kinds);
        for (int y = 0; y < Math.Min(old.Height, layout.Height - bottom); y++)
            for (int x = 0; x < Math.Min(old.Width, layout.Width - left); x++)
                before.AsSpan(old.IndexOf(x, y), kinds).CopyTo(data.AsSpan(layout.IndexOf(left + x, bottom + y)));
        _dataLayout = layout;
    }

    /// <summary>The size of the grid in cells, and the number of kinds of plants.</summary>
    readonly record struct Layout(int Width, int Height, int Kinds)
    {
        public int Length => Width * Height * Kinds;

        /// <summary>Returns the index of a cell's first byte. The cell has one byte for each kind.</summary>
        public int IndexOf(int x, int y) => (x + y * Width) * Kinds;
    }
}
