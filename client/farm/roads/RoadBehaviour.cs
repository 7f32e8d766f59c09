using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A block of cells in which the player can build roads. Profiles store the roads of each block separately.</summary>
/// <remarks>This part shows the roads. The other part determines the directions in which they continue.</remarks>
public sealed partial class RoadBehaviour : EntityBehaviour
{
    readonly LandData.RoadBlock _block;

    /// <summary>The tile that shows the roads of this block.</summary>
    RoadTile _road = null!;

    public RoadBehaviour(LandData.RoadBlock block) => _block = block;

    /// <summary>The id of the road block in the profile.</summary>
    public byte blockId => _block.id;

    /// <summary>The priority of taps. It is lower than that of other entities, so that a tap reaches an entity on the road first.</summary>
    public override int tapPriority => -2;

    /// <summary>The cells of all road blocks on the farm, by their positions.</summary>
    Dictionary<Vector2Int, RoadCell> RoadCells => GameScenePlayerMap.Get(Scene)!.RoadCells;

    HomeSceneGrid Grid => HomeSceneGrid.Get(Scene)!;

    /// <summary>Finds the type of the road in a cell. If the cell has no road, the type is <see cref="RoadLevel.None"/>.</summary>
    /// <returns>False if no road can be built in the cell.</returns>
    public static bool TryGetRoadLevel(Vector2Int cell, out RoadLevel level)
    {
        var found = GameScenePlayerMap.Get()?.RoadCells.GetValueOrDefault(cell);
        level = found?.RoadLvl ?? RoadLevel.None;
        return found != null;
    }

    /// <summary>Shows another type of road in a cell, or removes the road.</summary>
    /// <param name="level">The new type of road, or <see cref="RoadLevel.None"/>.</param>
    /// <param name="onlyView">Whether to change only the picture, before the player confirms. Otherwise the cell also becomes occupied or free.</param>
    public static void SetRoadView(RoadBehaviour block, Vector2Int cell, RoadLevel level, bool onlyView)
    {
        var road = block.RoadCells[cell];
        road.RoadLvl = level;
        UpdateDirections(block.RoadCells, cell);
        // This comes after the directions, because road tiles also redraw their neighbours, whose sprites depend on them.
        block.Grid.blockMap.SetTile(cell, road.IsEmpty ? road.Ground : block._road);
        if (onlyView)
            return;
        block.Grid[cell].SetRoad(block, remove: road.IsEmpty);
        block.Grid.Occupied.Raise();
    }

    protected override async Task OnSpawn()
    {
        _road = (RoadTile)await GameTile.Load(_block.road);
        if (IsDestroyed)
            return;
        var area = _block.rect;
        foreach (var cell in area.Cells)
        {
            // Profiles store roads under these indices, which run along x, then y. They fit into a byte, because a block has at most 32 cells.
            int index = cell.x - area.x + (cell.y - area.y) * area.width;
            RoadCells[cell] = new(this, (byte)index, Grid.blockMap.GetTile(cell));
        }
        Own(Roads.Follow(ShowRoads));
    }

    protected override void OnLongTap() => MainScreen.Instance?.EditRoadEntity().Forget();

    /// <summary>Shows the roads in the profile. Called at the start and whenever they have changed.</summary>
    void ShowRoads()
    {
        foreach (var cell in _block.rect.Cells)
        {
            var road = RoadCells[cell];
            var level = GetLevel(cell, road.RoadId);
            if (level != road.RoadLvl)
                SetRoadView(this, cell, level, onlyView: false);
        }
    }

    /// <summary>Returns the type of the road that belongs in a cell: the one in the profile, or the one that the farm has from the start.</summary>
    RoadLevel GetLevel(Vector2Int cell, byte roadId)
    {
        if (Roads.InstanceReadonly.TryGetRoadLevel(blockId, roadId, out int stored))
            return (RoadLevel)stored;
        return Grid.CellTest(cell, HomeSceneGrid.Flags.FirstRoad) ? (RoadLevel)_block.startFarmRoadLevel : RoadLevel.None;
    }
}
