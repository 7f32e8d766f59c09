using Corvane.World;

namespace Corvane.Farm;

// The grid that says how densely each kind of obstacle covers each cell. The game only reads it; the methods that change it are for editing tools.
public sealed partial class ObstaclesWorldComponent
{
    byte[] _rawData = new byte[10 * 10];

    /// <summary>Changes the density of a cell, and returns the new one.</summary>
    /// <param name="depth">The size of the change, as a fraction of the highest density.</param>
    public delegate byte Operation(byte density, float depth);

    /// <summary>The area of the grid, in cells along x and z. By default, the size of a new grid in an editing tool.</summary>
    public RectInt worldRect { get; init; } = new(0, 0, 10, 10);

    /// <summary>The density of each kind of obstacle in each cell, from 0 to 255: cell by cell along x, then z, with one byte for each kind.</summary>
    public byte[] rawData { get => _rawData; init => _rawData = value; }

    int Kinds => Math.Max(1, obstacles.Length);

    public static byte AddOperation(byte density, float depth) => (byte)Math.Clamp(density + 255 * depth, 0, 255);
    public static byte RemoveOperation(byte density, float depth) => AddOperation(density, -depth);

    /// <summary>Changes the densities in a round spot. The change is strongest at the centre. Call <see cref="UpdateObjects"/> after the last spot.</summary>
    /// <param name="position">The centre of the spot, in world units along x and z.</param>
    /// <param name="radius">The radius of the spot, in cells. A cell is one world unit wide.</param>
    /// <param name="kind">The index of the kind in <see cref="obstacles"/>.</param>
    /// <param name="depth">The size of the change at the centre, from 0 to 1.</param>
    public void ApplyBrush(Vector2 position, float radius, int kind, float depth, Operation operation)
    {
        FitData();
        foreach (var (cell, weight) in Brush.Cells(position - new Vector2(worldRect.x, worldRect.y), radius, new(worldRect.width, worldRect.height)))
        {
            ref byte density = ref _rawData[GetIndex(cell.x, cell.y, kind)];
            density = operation(density, weight * depth);
        }
    }

    public void Clear()
    {
        Array.Clear(_rawData);
        UpdateObjects();
    }

    /// <summary>Adds the bytes that a new grid in an editing tool still lacks. Changes nothing in grids that the game has loaded.</summary>
    void FitData() => Array.Resize(ref _rawData, worldRect.width * worldRect.height * Kinds);

    int GetIndex(int x, int z, int kind) => kind + Kinds * (x + z * worldRect.width);
}
