using Corvane.World;

namespace Corvane.Farm;

/// <summary>The cells of the farm: what each allows, and what stands on it.</summary>
/// <remarks>It follows from the scene and its entities, and is filled anew with every load.</remarks>
public sealed class HomeSceneGrid : WorldComponent<HomeSceneGrid>
{
    Cell[,] _cells = new Cell[0, 0];

    /// <summary>Given for places outside. What is written there is lost.</summary>
    Cell _invalid;

    [Flags]
    public enum Flags : byte
    {
        /// <summary>The ground can be used.</summary>
        Passable = 1,
        Unoccupied = 2,

        /// <summary>The player has opened the land.</summary>
        ExpansionUnlocked = 4,
        CanPlaceFarms = 8,
        Grass = 16,
        Road = 32,

        /// <summary>A road that was there from the start.</summary>
        FirstRoad = 64,

        Unlocked = Passable | ExpansionUnlocked,
        Free = Unlocked | Unoccupied,
        FarmUnlocked = Unlocked | CanPlaceFarms,
        FarmFree = Free | CanPlaceFarms,
        FarmGrass = FarmUnlocked | Grass,
    }

    public delegate void CellAction(ref Cell cell);

    /// <summary>Something came to stand on cells, or left them.</summary>
    public Signal Occupied { get; } = new();

    /// <summary>What covers the ground.</summary>
    public GameTileMap blockMap { get; private set; } = null!;

    /// <summary>In cells.</summary>
    public RectInt Rect { get; private set; }

    public ref Cell this[int x, int y]
    {
        get
        {
            if (InGrid(new(x, y)))
                return ref _cells[x - Rect.x, y - Rect.y];
            _invalid = default;
            return ref _invalid;
        }
    }

    public ref Cell this[Vector2Int position] => ref this[position.x, position.y];

    public bool InGrid(Vector2Int position) => Rect.Contains(position);

    /// <summary>What came to stand there first.</summary>
    public EntityBehaviour? GetEntity(int x, int y) => this[x, y].entity;

    /// <summary>Where somebody can stand: there, or on the nearest free ground when something stands there already.</summary>
    /// <param name="place">In cells of the farm.</param>
    public Vector2 FindStand(Vector2 place)
    {
        const int Reach = 5;
        var cell = new Vector2Int((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
        if (this[cell].entity == null)
            return place;
        foreach (var step in EntityPlaceChecker.GetSteps(Reach))
            if (CellTest(cell + step, Flags.Free))
                return (cell + step).ToVector2() + new Vector2(.5f);
        return place;
    }

    public bool CellTest(Vector2Int position, Flags flags) => this[position].HasFlag(flags);

    public bool CellTest(RectInt rect, Flags flags) => CellTest(rect, [flags]);

    /// <summary>Every cell has all flags of one of the sets.</summary>
    public bool CellTest(RectInt rect, ReadOnlySpan<Flags> sets)
    {
        for (int y = rect.y; y < rect.yMax; y++)
            for (int x = rect.x; x < rect.xMax; x++)
            {
                bool fits = false;
                foreach (var flags in sets)
                    fits |= this[x, y].HasFlag(flags);
                if (!fits)
                    return false;
            }
        return true;
    }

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

    /// <summary>What can be done with ground that nobody has used yet.</summary>
    internal static Flags GetFlags(GameTile? tile) => Flags.Unoccupied | tile switch
    {
        RoadTile => Flags.FirstRoad,
        { unpassable: true } => 0,
        _ => Flags.Passable,
    };

    public struct Cell
    {
        public Flags flags;

        /// <summary>How many entities stand there.</summary>
        public byte locks;

        /// <summary>The first of them.</summary>
        public EntityBehaviour? entity;

        public readonly bool HasFlag(Flags flag) => (flags & flag) == flag;

        public void Add(EntityBehaviour newcomer, Flags add = 0, bool logError = true)
        {
            if (entity == null)
                entity = newcomer;
            else if (logError)
                Log.Error($"Cell already has entity {entity.Object.Name}");
            locks++;
            flags = flags & ~Flags.Unoccupied | add;
        }

        /// <summary>Free again when the last one has left.</summary>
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

        /// <summary>Where a road was, the player can build again, unless an old profile has something else there, too.</summary>
        public void SetRoad(RoadBehaviour road, bool remove)
        {
            bool isRoad = HasFlag(Flags.Road);
            if (!remove && !isRoad)
                Add(road, Flags.Road, logError: false);
            if (!remove || !isRoad)
                return;
            Remove(road, logError: false);
            flags = locks == 0 ? Flags.FarmFree : Flags.FarmUnlocked;
        }
    }
}
