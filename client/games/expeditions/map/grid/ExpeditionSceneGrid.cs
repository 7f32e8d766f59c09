using Corvane.World;

namespace Corvane.Games;

/// <summary>The grid of an expedition's map. Each cell knows whether the avatar can walk there, which entity covers it, and whether clouds hide it.</summary>
public sealed partial class ExpeditionSceneGrid(RectInt gridRect, Func<Vector2Int, bool> isPassable) : WorldComponent<ExpeditionSceneGrid>
{
    /// <summary>The side length of a cell, in world units.</summary>
    public const float CELL_SIZE = .5f;

    /// <summary>The side length of a square, in cells. The maps in <c>expedition.json</c> have one letter for each square.</summary>
    public const int DownScale = 2;

    readonly Cell[] _cells = [.. gridRect.Cells.Select(position => new Cell(isPassable(position)))];

    /// <summary>Stands for each cell outside the grid.</summary>
    Cell _invalid;

    public delegate void CellAction(ref Cell cell);

    public RectInt gridRect { get; } = gridRect;

    /// <summary>The cell at a position. Outside the grid, it has no flags, so that searches can look beyond the edge. Changes to it are lost.</summary>
    public ref Cell this[Vector2Int position]
    {
        get
        {
            if (InGrid(position))
                return ref _cells[gridRect.IndexOf(position)];
            _invalid = default;
            return ref _invalid;
        }
    }

    public bool InGrid(Vector2Int position) => gridRect.Contains(position);

    /// <summary>Returns the corner of a cell that is farthest from the viewer, in the world.</summary>
    public static Vector3 GetCellToWorldPosition(Vector2Int position) => FieldSpace.ToWorld(position.ToVector2() * CELL_SIZE);

    public static Vector3 GetCellCenter(Vector2Int position) => FieldSpace.ToWorld((position.ToVector2() + new Vector2(.5f)) * CELL_SIZE);

    public static Vector2Int GetWorldToCellPosition(Vector3 point) => MathUtils.Round(FieldSpace.FromWorld(point) / CELL_SIZE, MathUtils.RoundType.Floor);
}
