using Corvane.World;

namespace Corvane.Games;

/// <summary>What is where on the map of an expedition: ground, clouds, and whatever stands in the way. A square of the map has two by two cells.</summary>
public sealed class ExpeditionSceneGrid : WorldComponent<ExpeditionSceneGrid>
{
    /// <summary>Side of a cell, in units of the world.</summary>
    public const float CELL_SIZE = .5f;

    /// <summary>Cells along the side of a square.</summary>
    public const int DownScale = 2;

    readonly Cell[] _cells;
    Cell _invalid;

    /// <param name="gridRect">All cells that there are.</param>
    /// <param name="isPassable">One could walk there, if nothing stood in the way.</param>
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
        /// <summary>The ground can be walked on.</summary>
        Passable = 1,

        Unoccupied = 2,

        /// <summary>Nobody has seen it yet.</summary>
        Clouds = 4,

        /// <summary>The clouds are thin here: one sees what comes next.</summary>
        Frontier = 8,

        /// <summary>A building that one can walk through.</summary>
        Gate = 16,

        /// <summary>What stood here was cleared, and nobody has looked yet what is behind.</summary>
        Blocked = 32,
    }

    public delegate void CellAction(ref Cell cell);

    public RectInt gridRect { get; }

    /// <summary>A cell outside the grid has no flags, and forgets what is written into it.</summary>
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

    public bool InGrid(Vector2Int position) => (uint)(position.x - gridRect.x) < (uint)gridRect.width && (uint)(position.y - gridRect.y) < (uint)gridRect.height;

    /// <summary>The corner of a cell that is farthest from the viewer.</summary>
    public static Vector3 GetCellToWorldPosition(Vector2Int position) => FieldSpace.ToWorld(position.ToVector2() * CELL_SIZE);

    /// <summary>The middle of a cell.</summary>
    public static Vector3 GetCellCenter(Vector2Int position) => FieldSpace.ToWorld((position.ToVector2() + new Vector2(.5f)) * CELL_SIZE);

    public static Vector2Int GetWorldToCellPosition(Vector3 point)
    {
        var cell = FieldSpace.FromWorld(point) / CELL_SIZE;
        return new((int)MathF.Floor(cell.X), (int)MathF.Floor(cell.Y));
    }

    public struct Cell
    {
        byte _locks;

        public Flags Flags { get; private set; }

        /// <summary>Who came here first, of those who are still here.</summary>
        public EntityBehaviour? Entity { get; private set; }

        /// <summary>The player's traveller may stand there.</summary>
        public readonly bool CanMoveAvatar => HasFlag(Flags.Gate) || Flags == (Flags.Passable | Flags.Unoccupied);

        public readonly bool HasClouds => (Flags & (Flags.Clouds | Flags.Frontier)) != 0;

        /// <summary>It has all of them.</summary>
        public readonly bool HasFlag(Flags flags) => (Flags & flags) == flags;

        public void AddFlag(Flags flags) => Flags |= flags;

        public void RemoveFlag(Flags flags) => Flags &= ~flags;

        /// <summary>Something comes to stand here.</summary>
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
