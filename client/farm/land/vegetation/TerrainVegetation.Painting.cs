using Corvane.World;

namespace Corvane.Farm;

// Paints plants on the grid and enlarges it. Only editing tools need this. Except after Clear, they must call Refresh to show the changes.
public sealed partial class TerrainVegetation
{
    /// <summary>Changes the density of one kind of plant in a cell by a fraction of the maximum.</summary>
    /// <param name="index">The index of the cell's first byte in <see cref="data"/>. The cell has one byte for each kind of plant.</param>
    /// <param name="sprite">The index of the kind of plant.</param>
    public delegate void Operation(int index, int sprite, float depth);

    /// <summary>The number of cells by which an editing tool enlarges the grid at a time. The tool passes it to <see cref="AddBorder"/>.</summary>
    public int expander { get; set; }

    /// <summary>Changes the density of one kind of plant in a round spot, most at its centre. Adapts the data first if the grid has changed.</summary>
    /// <param name="position">The centre of the spot, in world units along x and z.</param>
    /// <param name="radius">The radius of the spot, in cells.</param>
    /// <param name="depth">The size of the change at the centre, from 0 to 1.</param>
    /// <param name="operation"><see cref="AddOperation"/>, <see cref="RemoveOperation"/> or an operation of the tool itself.</param>
    public void ApplyBrush(Vector2 position, float radius, int sprite, float depth, Operation operation)
    {
        UpdateResizeBuffer();
        var center = position / worldScale - new Vector2(worldRect.x, worldRect.y);
        foreach (var (cell, weight) in Brush.Cells(center, radius, new(worldRect.width, worldRect.height)))
            operation(GridLayout.IndexOf(cell.x, cell.y), sprite, weight * depth);
    }

    /// <summary>Increases the density. The result is rounded down, so an increase by less than 1/255 has no effect.</summary>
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
        var old = DataLayout;
        int left = Math.Max(-offset.x, 0), bottom = Math.Max(-offset.y, 0);
        worldRect = new(worldRect.x - left, worldRect.y - bottom, worldRect.width + Math.Abs(offset.x), worldRect.height + Math.Abs(offset.y));
        Rearrange(old, left, bottom);
    }
}
