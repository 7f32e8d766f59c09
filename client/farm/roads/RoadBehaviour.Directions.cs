namespace Corvane.Farm;

// Determines in which directions the road in each cell continues. The road's sprite depends on this.
public sealed partial class RoadBehaviour
{
    /// <summary>The offsets of all cells that a change of one cell affects: the cell itself, which adds no direction, and its four neighbours.</summary>
    public static readonly (Vector2Int Offset, DirectionType Bit)[] NeighbourOffsets =
        [(new(0, 0), 0), (new(0, -1), DirectionType.Up), (new(1, 0), DirectionType.Left), (new(0, 1), DirectionType.Down), (new(-1, 0), DirectionType.Right)];

    /// <summary>The directions in which a road continues. On the screen, Up is the upper right, Left the lower right, and Down the lower left.</summary>
    /// <remarks>L is a bend, I a straight road, T a junction, X a crossing, R a single tile. From L_Up to L_Right, the shape turns by 90 degrees.</remarks>
    [Flags]
    public enum DirectionType : byte
    {
        R = 0,
        Up = 1,
        Right = 2,
        Down = 4,
        Left = 8,
        L_Up = Up | Right,
        L_Right = Right | Down,
        L_Down = Down | Left,
        L_Left = Left | Up,
        I_Up = Up | Down,
        I_Right = Right | Left,
        T_Up = Up | Right | Left,
        T_Right = Up | Right | Down,
        T_Down = Right | Down | Left,
        T_Left = Up | Down | Left,
        X = Up | Right | Down | Left,
    }

    /// <summary>Returns the directions in which the road in a cell continues. Only allowed for cells in which roads can be built.</summary>
    public static DirectionType GetDirectionByNeighbours(Vector2Int cell) => GameScenePlayerMap.Get()!.RoadCells[cell].DirType;

    /// <summary>Updates the directions of a cell whose road has changed, and of its neighbours.</summary>
    static void UpdateDirections(Dictionary<Vector2Int, RoadCell> cells, Vector2Int changed)
    {
        foreach (var (offset, _) in NeighbourOffsets)
            if (TryGetNeighbours(cells, changed + offset, out var neighbours))
                cells[changed + offset].DirType = neighbours;
    }

    /// <summary>Finds the directions in which roads border on a cell.</summary>
    /// <returns>False if no road can be built in the cell.</returns>
    static bool TryGetNeighbours(Dictionary<Vector2Int, RoadCell> cells, Vector2Int cell, out DirectionType neighbours)
    {
        neighbours = 0;
        if (!cells.ContainsKey(cell))
            return false;
        foreach (var (offset, bit) in NeighbourOffsets)
            if (cells.TryGetValue(cell + offset, out var neighbour) && !neighbour.IsEmpty)
                neighbours |= bit;
        return true;
    }
}
