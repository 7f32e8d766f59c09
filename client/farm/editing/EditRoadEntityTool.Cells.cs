using Corvane.World;

namespace Corvane.Farm;

// Handles clicks and drags on the farm, with which the player chooses the cells of the draft.
public sealed partial class EditRoadEntityTool
{
    static readonly Lkey OnlyRoad = "That lane was there first, and stays.";
    static readonly Lkey PlaceInUse = "Something is in the way.";
    static readonly Lkey WrongCell = "There is no road to remove.";

    /// <summary>How near an end of the road the player must press to drag it, or click to extend it, in cells along each axis.</summary>
    const int DragReach = 1, ClickReach = 3;

    RoadDraft.End _draggedEnd;

    /// <summary>The cell in which the drag began if it is diagonal to the end, otherwise null. The direction isn't clear until the pointer leaves it.</summary>
    Vector2Int? _unclearCell;

    /// <summary>Returns whether a press is near one of the two ends of the road. The drag then moves this end.</summary>
    protected override bool TryHold(Vector2 point)
    {
        var cell = CellAt(point);
        if (_draft is not { State: RoadChangeState.Building } || IsUnderTray(point) || _draft.FindEnd(cell, DragReach) is not { } end)
            return false;
        _draggedEnd = end;
        var held = _draft.GetCell(end);
        bool isDiagonal = cell.x != held.x && cell.y != held.y;
        _unclearCell = isDiagonal ? cell : null;
        return true;
    }

    /// <summary>Moves the end of the road towards the pointer, by one cell per frame.</summary>
    protected override void OnDrag(Vector2 point)
    {
        var cell = CellAt(point);
        if (cell == _unclearCell)
            return;
        _unclearCell = null;
        if (_draft!.TryMoveEnd(_draggedEnd, cell, CanAdd))
            Refresh();
    }

    protected override void OnTap(Vector2 point)
    {
        var cell = CellAt(point);
        if (_draft == null || _draft.Contains(cell))
            return;
        if (GetObstacle(cell) is { } reason)
            Refuse(cell, reason);
        else if (_draft.State == RoadChangeState.Building)
            ExtendTowards(cell);
        else
        {
            _draft.Add(cell);
            Refresh();
        }
    }

    static Vector2Int CellAt(Vector2 point) => MathUtils.Round(WorldController.Instance!.ScreenToFieldPos(point), MathUtils.RoundType.Floor);

    /// <summary>Moves an end of the road by up to <see cref="ClickReach"/> cells towards a clicked one. Does nothing if both ends are too far away.</summary>
    void ExtendTowards(Vector2Int cell)
    {
        if (_draft!.FindEnd(cell, ClickReach) is { } end)
            for (int i = 0; i < ClickReach; i++)
                if (_draft.TryMoveEnd(end, cell, CanAdd))
                    Refresh();
    }

    void Refuse(Vector2Int cell, Lkey reason)
    {
        SoundConfig.C.notPossible.PlayOnceInUI();
        Refresh();
        _hint.Localized(reason);
        _marks!.ShowRefused(cell);
    }

    bool CanAdd(Vector2Int cell) => !_draft!.Contains(cell) && GetObstacle(cell) == null;

    /// <summary>Returns why the player can't build the chosen type of road in a cell, or can't remove the road there. Null if the player can.</summary>
    Lkey? GetObstacle(Vector2Int cell)
    {
        bool isFirstRoad = Has(HomeSceneGrid.Flags.FirstRoad), isRoad = Has(HomeSceneGrid.Flags.Road);
        // The road that the farm has from the start can be changed even outside open land, but not removed.
        bool isForRoads = (isFirstRoad || Has(HomeSceneGrid.Flags.ExpansionUnlocked)) && RoadBehaviour.TryGetRoadLevel(cell, out _);
        if (_draft!.IsRemoving)
        {
            if (isForRoads && isFirstRoad)
                return OnlyRoad;
            return isForRoads && isRoad ? null : WrongCell;
        }
        if (!isForRoads)
            return EditEntityTool.PlaceFarm;
        bool hasRoom = isRoad || Has(HomeSceneGrid.Flags.FarmFree) || Has(HomeSceneGrid.Flags.Grass);
        return hasRoom ? null : PlaceInUse;

        bool Has(HomeSceneGrid.Flags flags) => HomeSceneGrid.Get()!.CellTest(cell, flags);
    }
}
