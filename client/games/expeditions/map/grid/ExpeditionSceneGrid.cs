using Corvane.World;

namespace Corvane.Games;

/// <summary>The grid of an expedition's map. Its cells contain the ground, the clouds and the entities. Two by two cells form a square of the map.</summary>
public sealed class ExpeditionSceneGrid : WorldComponent<ExpeditionSceneGrid>
{
    /// <summary>The side length of a cell, in world units.</summary>
    public const float CELL_SIZE = .5f;

    /// <summary>The side length of a square, in cells. The maps in <c>expedition.json</c> have one letter for each square.</summary>
    public const int DownScale = 2;

    readonly Cell[] _cells;
    Cell _invalid;

    /// <param name="gridRect">The area of all cells.</param>
    /// <param name="isPassable">Returns whether the ground of a cell can be walked on.</param>
    public ExpeditionSceneGrid(RectInt gridRect, Func<Vector2Int, bool> isPassable)
    {
        this.gridRect = gridRect;
        _cells = new Cell[gridRect.width * gridRect.height];
        int index = 0;
        foreach (var cell in gridRect.Cells)
            _cells[index++].AddFlag(Flags.Unoccupied | Flags.Clouds | (isPassable(cell) ? Flags.Passable : 0));
    }

    [Flags]
    public enum Flags : byte
    {
        Passable = 1,
        Unoccupied = 2,
        Clouds = 4,

        /// <summary>The clouds over the cell are thin, because it is close to the revealed land.</summary>
        Frontier = 8,

        /// <summary>The cell belongs to a building that the avatar can walk through, such as a bridge.</summary>
        Gate = 16,

        /// <summary>The avatar can't stand on the cell yet: its obstacle was cleared, but no path that is wide enough leads there.</summary>
        Blocked = 32,
    }

    public delegate void CellAction(ref Cell cell);

    public RectInt gridRect { get; }

    /// <summary>The cell at a position. Outside the grid, this is a cell without flags, and changes to it are lost.</summary>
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

    public bool InGrid(Vector2Int position) =>
        (uint)(position.x - gridRect.x) < (uint)gridRect.width && (uint)(position.y - gridRect.y) < (uint)gridRect.height;

    /// <summary>Returns the corner of a cell that is farthest from the viewer, in the world.</summary>
    public static Vector3 GetCellToWorldPosition(Vector2Int position) => FieldSpace.ToWorld(position.ToVector2() * CELL_SIZE);

    public static Vector3 GetCellCenter(Vector2Int position) => FieldSpace.ToWorld((position.ToVector2() + new Vector2(.5f)) * CELL_SIZE);

    public static Vector2Int GetWorldToCellPosition(Vector3 point) => MathUtils.Round(FieldSpace.FromWorld(point) / CELL_SIZE, MathUtils.RoundType.Floor);

    public struct Cell
    {
        byte _locks;

        public Flags Flags { get; private set; }

        public EntityBehaviour? Entity { get; private set; }

        public readonly bool CanMoveAvatar => HasFlag(Flags.Gate) || Flags == (Flags.Passable | Flags.Unoccupied);

        public readonly bool HasClouds => (Flags & (Flags.Clouds | Flags.Frontier)) != 0;

        public readonly bool HasFlag(Flags flags) => (Flags & flags) == flags;

        public void AddFlag(Flags flags) => Flags |= flags;

        public void RemoveFlag(Flags flags) => Flags &= ~flags;

        public void Add(EntityBehaviour entity)
        {
            if (Entity == null)
                Entity = entity;
            else
                Log.Error("Cell already has entity " + Entity.Object.Name);
            if (!HasFlag(Flags.Passable))
                Log.Error($"Entity {entity.Object.Name} placed on Unpassable cell");
            RemoveFlag(Flags.Unoccupied);
            _locks++;
        }

        public void Remove(EntityBehaviour entity)
        {
            if (Entity == entity)
                Entity = null;
            else
                Log.Error($"Cell has no entity {entity.Object.Name}");
            if (_locks > 0)
                _locks--;
            if (_locks == 0)
                AddFlag(Flags.Unoccupied);
        }
    }
}
