using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A block of cells in which the player can build roads. Profiles store the roads of each block separately.</summary>
/// <remarks>This part shows the roads. RoadBehaviour.Directions.cs determines the directions in which they continue.</remarks>
public sealed partial class RoadBehaviour(LandData.RoadBlock data) : EntityBehaviour
{
    RoadTile _road = null!;

    public byte blockId => data.id;

    /// <summary>The priority of taps. It is lower than that of other entities, so that a tap reaches an entity on the road first.</summary>
    public override int tapPriority => -2;

    /// <summary>The cells of all blocks on the farm, by their positions. The blocks share them, because roads continue from one to the next.</summary>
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
    /// <param name="block">The block to which the cell belongs.</param>
    /// <param name="level">The new type of road, or <see cref="RoadLevel.None"/>.</param>
    /// <param name="onlyView">Whether to change only the picture, before the player confirms. Otherwise the cell also becomes occupied or free.</param>
    public static void SetRoadView(RoadBehaviour block, Vector2Int cell, RoadLevel level, bool onlyView)
    {
        var roadCell = block.RoadCells[cell];
        roadCell.RoadLvl = level;
        UpdateDirections(block.RoadCells, cell);
        // Also redraws the neighbours, whose directions have just changed.
        block.Grid.blockMap.SetTile(cell, roadCell.IsEmpty ? roadCell.Ground : block._road);
        if (onlyView)
            return;
        block.Grid[cell].SetRoad(block, remove: roadCell.IsEmpty);
        block.Grid.Occupied.Raise();
    }

    protected override async Task OnSpawn()
    {
        _road = (RoadTile)await GameTile.Load(data.road);
        if (IsDestroyed)
            return;
        var area = data.rect;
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
        foreach (var cell in data.rect.Cells)
        {
            var roadCell = RoadCells[cell];
            var level = GetLevel(cell, roadCell.RoadId);
            if (level != roadCell.RoadLvl)
                SetRoadView(this, cell, level, onlyView: false);
        }
    }

    /// <summary>Returns the type of the road that belongs in a cell: the one in the profile, or the one that the farm has from the start.</summary>
    RoadLevel GetLevel(Vector2Int cell, byte roadId)
    {
        if (Roads.InstanceReadonly.TryGetRoadLevel(blockId, roadId, out int stored))
            return (RoadLevel)stored;
        return Grid.CellTest(cell, HomeSceneGrid.Flags.FirstRoad) ? (RoadLevel)data.startFarmRoadLevel : RoadLevel.None;
    }
}
