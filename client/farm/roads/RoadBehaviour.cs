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

    /// <summary>By their levels.</summary>
    static readonly string[] Pavings = ["road1", "road3"];

    readonly RectInt _rect;
    readonly Model[] _pavings = new Model[Pavings.Length];

    public RoadBehaviour(LandData.RoadBlock block) => (blockId, _rect) = (block.id, block.rect);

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
    public byte blockId { get; }

    /// <summary>Whatever stands on a road comes first.</summary>
    public override int tapPriority => -2;

    /// <returns>False where no road can lie.</returns>
    public static bool TryGetRoadLevel(Vector2Int cell, out RoadLevel level)
    {
        var found = GameScenePlayerMap.Get()?.RoadCells.GetValueOrDefault(cell);
        level = found?.RoadLvl ?? RoadLevel.None;
        return found != null;
    }

    /// <param name="block">The block of the cell.</param>
    /// <param name="cell">Where the road lies, or no longer does.</param>
    /// <param name="level">What is seen there from now on.</param>
    /// <param name="onlyView">Nothing is decided yet: the cell's use stays as it is.</param>
    public static void SetRoadView(RoadBehaviour block, Vector2Int cell, RoadLevel level, bool onlyView)
    {
        var cells = GameScenePlayerMap.Get(block.Scene)!.RoadCells;
        var road = cells[cell];
        if (road.RoadLvl != level)
        {
            road.RoadLvl = level;
            road.Paving?.Destroy();
            road.Paving = level == RoadLevel.None ? null : block.Pave(cell, level);
            foreach (var (offset, _) in NeighbourOffsets)
                if (cells.TryGetValue(cell + offset, out var neighbour))
                    neighbour.DirType = Directions(cells, cell + offset);
        }
        if (!onlyView && HomeSceneGrid.Get(block.Scene) is { } grid)
            grid[cell].SetRoad(block, remove: road.IsEmpty);
    }

    protected override async Task OnSpawn()
    {
        var map = GameScenePlayerMap.Get(Scene)!;
        for (int i = 0; i < Pavings.Length; i++)
            _pavings[i] = await App.Assets.LoadAsync<Model>(Pavings[i]);
        if (IsDestroyed)
            return;
        // Their numbers run along x, then y.
        foreach (var cell in _rect.Cells)
            map.RoadCells[cell] = new(this, (byte)(cell.x - _rect.x + (cell.y - _rect.y) * _rect.width));
        Own(Roads.Follow(ShowRoads));
    }

    protected override void OnLongTap() => MainScreen.Instance?.EditRoadEntity().Forget();

    static DirectionType Directions(IReadOnlyDictionary<Vector2Int, RoadCell> cells, Vector2Int cell)
    {
        DirectionType directions = 0;
        foreach (var (offset, bit) in NeighbourOffsets)
            if (cells.TryGetValue(cell + offset, out var neighbour) && !neighbour.IsEmpty)
                directions |= bit;
        return directions;
    }

    /// <summary>As the profile has them.</summary>
    void ShowRoads()
    {
        var cells = GameScenePlayerMap.Get(Scene)!.RoadCells;
        foreach (var cell in _rect.Cells)
        {
            var level = Roads.InstanceReadonly.TryGetRoadLevel(blockId, cells[cell].RoadId, out int stored) ? (RoadLevel)stored
                : HomeSceneGrid.Get(Scene)?.CellTest(cell, HomeSceneGrid.Flags.FirstRoad) == true ? RoadLevel.Default : RoadLevel.None;
            if (level != cells[cell].RoadLvl)
                SetRoadView(this, cell, level, onlyView: false);
        }
    }

    SceneObject Pave(Vector2Int cell, RoadLevel level)
    {
        var paving = Object.AddChild(_pavings[(int)level].Build());
        paving.WorldPosition = FieldSpace.ToWorld(cell.ToVector2() + new Vector2(.5f));
        foreach (var renderer in paving.AllBelow<MeshRenderer>())
            renderer.CastsShadow = false;
        return paving;
    }
}
