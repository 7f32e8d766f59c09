using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A block of cells on which the player can lay roads.</summary>
public sealed class RoadBehaviour : EntityBehaviour
{
    /// <summary>A neighbour with a road gives the cell its bit.</summary>
    public static readonly (Vector2Int Offset, DirectionType Bit)[] NeighbourOffsets =
        [(new(0, 0), 0), (new(0, -1), DirectionType.Up), (new(1, 0), DirectionType.Left), (new(0, 1), DirectionType.Down), (new(-1, 0), DirectionType.Right)];

    readonly LandData.RoadBlock _block;
    RoadTile _road = null!;

    public RoadBehaviour(LandData.RoadBlock block) => _block = block;

    /// <summary>The neighbours to which a road leads on.</summary>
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

    /// <summary>In the profile.</summary>
    public byte blockId => _block.id;

    /// <summary>Whatever stands on a road comes first.</summary>
    public override int tapPriority => -2;

    /// <returns>False where no road can lie.</returns>
    public static bool TryGetRoadLevel(Vector2Int cell, out RoadLevel level)
    {
        var found = GameScenePlayerMap.Get()?.RoadCells.GetValueOrDefault(cell);
        level = found?.RoadLvl ?? RoadLevel.None;
        return found != null;
    }

    /// <summary>Where the road of a cell goes on. The cell must be one of those on which roads can lie.</summary>
    public static DirectionType GetDirectionByNeighbours(Vector2Int cell) => GameScenePlayerMap.Get()!.RoadCells[cell].DirType;

    /// <param name="block">The block of the cell.</param>
    /// <param name="cell">Where the road lies, or no longer does.</param>
    /// <param name="level">What is seen there from now on.</param>
    /// <param name="onlyView">Nothing is decided yet: the cell's use stays as it is.</param>
    public static void SetRoadView(RoadBehaviour block, Vector2Int cell, RoadLevel level, bool onlyView)
    {
        var cells = GameScenePlayerMap.Get(block.Scene)!.RoadCells;
        var road = cells[cell];
        road.RoadLvl = level;
        foreach (var (offset, _) in NeighbourOffsets)
            if (TryGetNeighbours(cells, cell + offset, out var neighbours))
                cells[cell + offset].DirType = neighbours;
        if (HomeSceneGrid.Get(block.Scene) is not { } grid)
            return;
        grid.blockMap.SetTile(cell, road.IsEmpty ? road.Ground : block._road);
        if (onlyView)
            return;
        grid[cell].SetRoad(block, remove: road.IsEmpty);
        grid.Occupied.Raise();
    }

    protected override async Task OnSpawn()
    {
        _road = (RoadTile)await GameTile.Load(_block.road);
        if (IsDestroyed)
            return;
        var map = GameScenePlayerMap.Get(Scene)!;
        // Their numbers run along x, then y.
        foreach (var cell in _block.rect.Cells)
            map.RoadCells[cell] = new(this, (byte)(cell.x - _block.rect.x + (cell.y - _block.rect.y) * _block.rect.width), HomeSceneGrid.Get(Scene)?.blockMap.GetTile(cell));
        Own(Roads.Follow(ShowRoads));
    }

    protected override void OnLongTap() => MainScreen.Instance?.EditRoadEntity().Forget();

    /// <param name="cells">Where roads can lie.</param>
    /// <param name="cell">Need not be one of them.</param>
    /// <param name="neighbours">Those with a road.</param>
    /// <returns>False where no road can lie.</returns>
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

    /// <summary>As the profile has them.</summary>
    void ShowRoads()
    {
        var cells = GameScenePlayerMap.Get(Scene)!.RoadCells;
        foreach (var cell in _block.rect.Cells)
        {
            var level = Roads.InstanceReadonly.TryGetRoadLevel(blockId, cells[cell].RoadId, out int stored) ? (RoadLevel)stored
                : HomeSceneGrid.Get(Scene)?.CellTest(cell, HomeSceneGrid.Flags.FirstRoad) == true ? (RoadLevel)_block.startFarmRoadLevel : RoadLevel.None;
            if (level != cells[cell].RoadLvl)
                SetRoadView(this, cell, level, onlyView: false);
        }
    }
}
