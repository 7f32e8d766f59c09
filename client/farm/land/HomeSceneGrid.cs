using Corvane.World;

namespace Corvane.Farm;

/// <summary>The cells of the farm: how each of them can be used, and which entity covers it.</summary>
/// <remarks>The grid isn't saved. Each time the scene loads, it is filled from the scene's configuration and its entities.</remarks>
public sealed class HomeSceneGrid : WorldComponent<HomeSceneGrid>
{
    Cell[,] _cells = new Cell[0, 0];

    /// <summary>Stands for each cell outside the grid.</summary>
    Cell _invalid;

    [Flags]
    public enum Flags : byte
    {
        /// <summary>The ground can be built on. Not set for cells with a <see cref="FirstRoad"/>.</summary>
        Passable = 1,
        Unoccupied = 2,

        /// <summary>The land is open.</summary>
        ExpansionUnlocked = 4,
        CanPlaceFarms = 8,
        Grass = 16,
        Road = 32,

        /// <summary>The cell has a road that belongs to the farm from the start and can't be removed.</summary>
        FirstRoad = 64,

        // Combinations of the flags above. CellTest requires all of them. Cells that an entity covers are never free.
        Unlocked = Passable | ExpansionUnlocked,
        Free = Unlocked | Unoccupied,
        FarmUnlocked = Unlocked | CanPlaceFarms,
        FarmFree = Free | CanPlaceFarms,
        FarmGrass = FarmUnlocked | Grass,
    }

    public delegate void CellAction(ref Cell cell);

    /// <summary>Raised when an entity has occupied cells or left them.</summary>
    public Signal Occupied { get; } = new();

    /// <summary>The tiles on the ground, such as roads and paths.</summary>
    public GameTileMap blockMap { get; private set; } = null!;

    public RectInt Rect { get; private set; }

    public ref Cell this[int x, int y] => ref this[new(x, y)];

    /// <summary>The cell at a position. Outside the grid, it is empty and has no flags, and changes to it are lost.</summary>
    public ref Cell this[Vector2Int position]
    {
        get
        {
            if (InGrid(position))
                return ref _cells[position.x - Rect.x, position.y - Rect.y];
            _invalid = default;
            return ref _invalid;
        }
    }

    public bool InGrid(Vector2Int position) => Rect.Contains(position);

    /// <summary>Returns the first entity that covers a cell, or null. Also null if that one has left and others remain.</summary>
    public EntityBehaviour? GetEntity(int x, int y) => this[x, y].entity;

    /// <summary>Returns a position where a character can stand: the given one or, if an entity covers it, the nearest free cell, if any is near.</summary>
    public Vector2 FindStandingPosition(Vector2 position)
    {
        const int Reach = 5;
        var cell = new Vector2Int((int)MathF.Floor(position.X), (int)MathF.Floor(position.Y));
        if (this[cell].entity == null)
            return position;
        foreach (var step in EntityPlaceChecker.GetSteps(Reach))
            if (CellTest(cell + step, Flags.Free))
                return (cell + step).ToVector2() + new Vector2(.5f);
        return position;
    }

    public bool CellTest(Vector2Int position, Flags flags) => this[position].HasFlag(flags);
    public bool CellTest(RectInt rect, Flags flags) => CellTest(rect, [flags]);

    /// <summary>Returns whether each cell of an area has all flags of at least one of these sets.</summary>
    public bool CellTest(RectInt rect, Flags[] sets) => rect.Cells.All(cell => sets.Any(flags => CellTest(cell, flags)));

    protected override async Task OnLoadScene()
    {
        var plan = LandData.Instance.blockMap;
        blockMap = Object.AddChild(new GameTileMap(plan.Area));
        var tiles = (await Task.WhenAll(plan.tiles.Select(entry => GameTile.Load(entry.tile)))).ToDictionary(tile => tile.Name);
        foreach (var (cell, name) in plan.Cells)
            blockMap.SetTile(cell, tiles[name]);

        Rect = GlobalConfigs.Instance.homeScene.fullSize;
        _cells = new Cell[Rect.width, Rect.height];
        foreach (var (x, y, tile) in blockMap.EnumTiles<GameTile>(Rect))
            this[x, y].flags = GetFlags(tile);
    }

    internal static Flags GetFlags(GameTile? tile) => Flags.Unoccupied | tile switch
    {
        RoadTile => Flags.FirstRoad,
        { unpassable: true } => 0,
        _ => Flags.Passable,
    };

    /// <summary>One cell of the grid. Change it only in the grid itself: it is a struct, so changes to a copy have no effect there.</summary>
    public struct Cell
    {
        public Flags flags;

        /// <summary>The number of entities that cover the cell.</summary>
        public byte locks;

        /// <summary>The first entity that covers the cell, or null. Null, too, if others remain after the first one has left.</summary>
        public EntityBehaviour? entity;

        public readonly bool HasFlag(Flags flag) => (flags & flag) == flag;

        /// <summary>Adds an entity and the given flags to the cell, which is then no longer free.</summary>
        /// <param name="logError">Whether it is an error if another entity already covers the cell. Both stay there.</param>
        public void Add(EntityBehaviour newcomer, Flags add = 0, bool logError = true)
        {
            if (entity != null && logError)
                Log.Error($"Cell already has entity {entity.Object.Name}");
            entity ??= newcomer;
            locks++;
            flags = flags & ~Flags.Unoccupied | add;
        }

        /// <summary>Removes an entity and the given flags from the cell. The cell becomes free if no other entity covers it.</summary>
        public void Remove(EntityBehaviour leaving, Flags remove = 0, bool logError = true)
        {
            if (entity == leaving)
                entity = null;
            else if (logError)
                Log.Error($"Cell has no entity {leaving.Object.Name}");
            if (locks > 0)
                locks--;
            if (locks == 0)
                flags |= Flags.Unoccupied;
            flags &= ~remove;
        }

        /// <summary>Adds or removes a road. Does nothing if the cell already has a road, or has none to remove.</summary>
        /// <remarks>In old saved games, buildings can stand on roads, so no errors are logged.</remarks>
        public void SetRoad(RoadBehaviour road, bool remove)
        {
            bool isRoad = HasFlag(Flags.Road);
            if (!remove && !isRoad)
                Add(road, Flags.Road, logError: false);
            if (remove && isRoad)
            {
                Remove(road, logError: false);
                // Players can only remove roads on open farm land, so the cell gets the flags of such land again.
                flags = locks == 0 ? Flags.FarmFree : Flags.FarmUnlocked;
            }
        }
    }
}
