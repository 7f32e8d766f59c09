using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A block of cells in which the player can build roads.</summary>
public sealed class RoadBehaviour : EntityBehaviour
{
    /// <summary>The offsets from a cell to its four neighbours, with their directions.</summary>
    /// <remarks>The first entry is the cell itself, without a direction. A change of its road affects all five cells.</remarks>
    public static readonly (Vector2Int Offset, DirectionType Bit)[] NeighbourOffsets =
        [(new(0, 0), 0), (new(0, -1), DirectionType.Up), (new(1, 0), DirectionType.Left), (new(0, 1), DirectionType.Down), (new(-1, 0), DirectionType.Right)];

    readonly LandData.RoadBlock _block;
    RoadTile _road = null!;

    public RoadBehaviour(LandData.RoadBlock block) => _block = block;

    /// <summary>The directions in which a road continues. The neighbour with the higher x coordinate is on the left.</summary>
    /// <remarks>The letters are shapes of road tiles: L is a bend, I a straight road, T a junction, X a crossing, and R a single tile.</remarks>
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

    /// <summary>The id of the road block in the profile. A road block is an area in which the player can build roads.</summary>
    public byte blockId => _block.id;

    /// <summary>The priority of taps. It is lower than that of other entities, so that a tap reaches an entity on the road first.</summary>
    public override int tapPriority => -2;

    /// <summary>Finds the type of the road in a cell. If the cell has no road, the type is <see cref="RoadLevel.None"/>.</summary>
    /// <returns>False if no road can be built in the cell.</returns>
    public static bool TryGetRoadLevel(Vector2Int cell, out RoadLevel level)
    {
        var found = GameScenePlayerMap.Get()?.RoadCells.GetValueOrDefault(cell);
        level = found?.RoadLvl ?? RoadLevel.None;
        return found != null;
    }

    /// <summary>Returns the directions in which the road in a cell continues. Only allowed for cells in which roads can be built.</summary>
    public static DirectionType GetDirectionByNeighbours(Vector2Int cell) => GameScenePlayerMap.Get()!.RoadCells[cell].DirType;

    /// <summary>Shows another type of road in a cell, or removes the road.</summary>
    /// <param name="level">The new type of road, or <see cref="RoadLevel.None"/>.</param>
    /// <param name="onlyView">Whether to change only the picture, before the player confirms. Otherwise the cell also becomes occupied or free.</param>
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
        // Road tiles also redraw their neighbours.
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
        foreach (var cell in _block.rect.Cells)
        {
            // Profiles store roads under these indices, which run along x, then y.
            int index = cell.x - _block.rect.x + (cell.y - _block.rect.y) * _block.rect.width;
            map.RoadCells[cell] = new(this, (byte)index, HomeSceneGrid.Get(Scene)?.blockMap.GetTile(cell));
        }
        Own(Roads.Follow(ShowRoads));
    }

    protected override void OnLongTap() => MainScreen.Instance?.EditRoadEntity().Forget();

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

    /// <summary>Returns the type of the road that belongs in a cell: the one in the profile, or the one that the farm has from the start.</summary>
    RoadLevel GetLevel(Vector2Int cell, byte roadId)
    {
        if (Roads.InstanceReadonly.TryGetRoadLevel(blockId, roadId, out int stored))
            return (RoadLevel)stored;
        bool isFirstRoad = HomeSceneGrid.Get(Scene)?.CellTest(cell, HomeSceneGrid.Flags.FirstRoad) == true;
        return isFirstRoad ? (RoadLevel)_block.startFarmRoadLevel : RoadLevel.None;
    }

    /// <summary>Shows the roads from the profile, and those that belong to the farm from the start.</summary>
    void ShowRoads()
    {
        var cells = GameScenePlayerMap.Get(Scene)!.RoadCells;
        foreach (var cell in _block.rect.Cells)
        {
            var level = GetLevel(cell, cells[cell].RoadId);
            if (level != cells[cell].RoadLvl)
                SetRoadView(this, cell, level, onlyView: false);
        }
    }
}
