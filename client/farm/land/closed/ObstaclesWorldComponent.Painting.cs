using Corvane.World;

namespace Corvane.Farm;

// Changes the densities of the obstacles. This is for editing tools; the game itself doesn't use it.
public sealed partial class ObstaclesWorldComponent
{
    /// <summary>Returns the new density of a cell.</summary>
    /// <param name="density">The current density, from 0 to 255.</param>
    /// <param name="depth">The size of the change, as a fraction of the highest density.</param>
    public delegate byte Operation(byte density, float depth);

    public static byte AddOperation(byte density, float depth) => (byte)Math.Clamp(density + 255 * depth, 0, 255);

    public static byte RemoveOperation(byte density, float depth) => AddOperation(density, -depth);

    /// <summary>Changes the densities in a round spot. The change is strongest at the centre. Call <see cref="UpdateObjects"/> after the last spot.</summary>
    /// <param name="position">The centre of the spot, in world units along x and z.</param>
    /// <param name="radius">The radius of the spot, in cells. A cell is one world unit wide.</param>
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
}
