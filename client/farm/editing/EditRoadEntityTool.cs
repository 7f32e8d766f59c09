using Corvane.Gui;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Lets the player build and remove roads: choose a type of road, click the first cell, then drag the road from there.</summary>
/// <remarks>To remove roads, the player clicks each cell. All changes are only a preview until the player confirms them.</remarks>
public sealed class EditRoadEntityTool : EditEntityToolBase<RoadChange, EditRoadEntityTool.Data>
{
    static readonly Lkey Roads = "Roads";
    static readonly Lkey NoneStateMessage = "Choose a road.";
    static readonly Lkey StartBuildMessage = "Click where the road begins.";
    static readonly Lkey BuildingMessage = "Drag a flag to lay the road.";
    static readonly Lkey StartRemoveMessage = "Click the road you want to remove.";
    static readonly Lkey OnlyRoad = "That lane was there first, and stays.";
    static readonly Lkey PlaceInUse = "Something is in the way.";
    static readonly Lkey WrongCell = "There is no road to remove.";
    static readonly Lkey Build = "Build";

    const float TileSize = 124, KindGap = 18;

    /// <summary>The maximum distance from an end of the road at which a click extends it, in cells.</summary>
    const int ClickReach = 3;

    /// <summary>The choices of the player and their icons. <see cref="RoadLevel.None"/> stands for removing roads.</summary>
    static readonly (RoadLevel Level, string Icon)[] Kinds =
        [(RoadLevel.Default, "road1"), (RoadLevel.Updated, "road3"), (RoadLevel.None, "shovel")];

    readonly Row _kinds = new() { Gap = KindGap };
    readonly Label _hint = Lettering.Sentence("", 28).LeftAligned(smallest: 20);
    readonly RoadDraft _draft = new();
    RoadMarks? _marks;

    /// <summary>None until the player has chosen a tile. StartBuilding or StartRemoving follows, and with the first cell Building or Removing.</summary>
    RoadChangeState _currentState;

    /// <summary>Whether the player drags the road at its last cell, instead of its first.</summary>
    bool _dragsLast;

    /// <summary>The cell in which the current press began. Null as soon as the pointer has left it.</summary>
    Vector2Int? _pressed;

    public EditRoadEntityTool() : base(1130)
    {
        Title.Localized(Roads);
        CancelButton.Clicked = Cancel;
        ApplyButton.Localized(Build).Clicked = () => Apply().Forget();
        Tray.Add(_kinds.At(40, 40), _hint.Sized(280, 84));
    }

    /// <summary>An empty type, because the tool needs no data.</summary>
    public readonly record struct Data;

    /// <summary>The tiles on which the player chooses a type of road, or the removal of roads.</summary>
    public ItemTile[] KindTiles => _kinds.Object.AllBelow<ItemTile>().ToArray();

    protected override void OnStartEditing(Data data)
    {
        _marks = GameScenePlayerMap.Get()!.Object.AddChild(new RoadMarks());
        SetNewState(RoadChangeState.None);
    }

    protected override void OnStopEditing()
    {
        CancelBuild();
        _marks.DestroyObject();
    }

    /// <summary>Returns whether a press is at one of the two ends of the road, where the player can drag it.</summary>
    protected override bool TryHold(Vector2 point)
    {
        if (_currentState != RoadChangeState.Building || _draft.IsEmpty || IsUnderTray(point))
            return false;
        var cell = CellAt(point);
        _pressed = cell;
        _dragsLast = IsNearEnd(cell, last: true);
        return _dragsLast || IsNearEnd(cell, last: false);
    }

    /// <summary>Extends the road towards the pointer, by one cell per frame.</summary>
    /// <remarks>
    /// If the drag begins in a cell that is diagonal to the road's end, the road grows only after the pointer has left that cell, because the
    /// direction isn't clear before.
    /// </remarks>
    protected override void OnDrag(Vector2 point)
    {
        Vector2Int cell = CellAt(point), end = _draft.GetEnd(_dragsLast);
        bool isDiagonal = cell.x != end.x && cell.y != end.y;
        if (cell != _pressed)
            _pressed = null;
        else if (isDiagonal)
            return;
        ExtendTowards(cell, _dragsLast);
    }

    protected override void OnTap(Vector2 point) => Choose(CellAt(point));

    static Vector2Int CellAt(Vector2 point) => MathUtils.Round(WorldController.Instance!.ScreenToFieldPos(point), MathUtils.RoundType.Floor);

    bool IsNearEnd(Vector2Int cell, bool last, int reach = 1)
    {
        var end = _draft.GetEnd(last);
        return Math.Abs(end.x - cell.x) <= reach && Math.Abs(end.y - cell.y) <= reach;
    }

    void SetNewState(RoadChangeState state)
    {
        _currentState = state;
        if (state == RoadChangeState.None)
            CancelBuild();
        ArrangeTray(isChoosing: state == RoadChangeState.None);
        Refresh();
    }

    /// <summary>Shows the tiles to choose from. Afterwards, only the chosen one stays, and the button for confirming appears.</summary>
    void ArrangeTray(bool isChoosing)
    {
        _kinds.Object.DestroyChildren();
        foreach (var (level, icon) in Kinds)
            if (isChoosing || level == _draft.Level)
            {
                var tile = new ItemTile(icon, TileSize, TileSize) { IsChosen = !isChoosing, Clicked = () => ChooseKind(level) };
                tile.Picture.Rect.Size = new(TileSize * .9f);
                _kinds.Add(tile);
            }
        _hint.At(isChoosing ? 60 + Kinds.Length * (TileSize + KindGap) : 192, 44);
        CancelButton.Rect.Position = new(isChoosing ? -34 : -382, 36);
        ApplyButton.Object.Active = !isChoosing;
    }

    void ChooseKind(RoadLevel level)
    {
        if (_currentState != RoadChangeState.None)
            return;
        _draft.Level = level;
        SetNewState(level == RoadLevel.None ? RoadChangeState.StartRemoving : RoadChangeState.StartBuilding);
    }

    void Cancel()
    {
        if (_currentState == RoadChangeState.None)
            StopEditing();
        else
            SetNewState(RoadChangeState.None);
    }

    /// <summary>Updates the confirm button and the hint, and marks the cells to which the road can be extended.</summary>
    void Refresh()
    {
        ApplyButton.Interactable = !_draft.IsEmpty;
        _hint.Localized(_currentState switch
        {
            RoadChangeState.None => NoneStateMessage,
            RoadChangeState.StartBuilding => StartBuildMessage,
            RoadChangeState.Building => BuildingMessage,
            _ => StartRemoveMessage,
        });
        if (_currentState == RoadChangeState.Building)
            _marks!.Show(_draft.Ends, canGoOn: CanAdd);
        else
            _marks!.Clear();
    }

    void CancelBuild() => _draft.Discard();

    bool CanAdd(Vector2Int cell) => !_draft.Contains(cell) && GetObstacle(cell) is null;

    void Choose(Vector2Int cell)
    {
        if (_currentState == RoadChangeState.None || _draft.Contains(cell))
            return;
        if (GetObstacle(cell) is { } reason)
            Refuse(cell, reason);
        else if (_currentState == RoadChangeState.Building)
            GrowTo(cell);
        else
        {
            _draft.Add(cell, atLast: true);
            SetNewState(_draft.Level == RoadLevel.None ? RoadChangeState.Removing : RoadChangeState.Building);
        }
    }

    /// <summary>Extends the road towards a clicked cell that is only a few cells away from one of its ends.</summary>
    void GrowTo(Vector2Int cell)
    {
        bool atLast = IsNearEnd(cell, last: true, ClickReach);
        if (atLast || IsNearEnd(cell, last: false, ClickReach))
            for (int i = 0; i < ClickReach; i++)
                ExtendTowards(cell, atLast);
    }

    void ExtendTowards(Vector2Int target, bool atLast)
    {
        if (_draft.TryExtend(target, atLast, CanAdd))
            Refresh();
    }

    void Refuse(Vector2Int cell, Lkey reason)
    {
        SoundConfig.C.notPossible.PlayOnceInUI();
        Refresh();
        _hint.Localized(reason);
        _marks!.ShowRefused(cell);
    }

    /// <summary>Returns why the player can't build the chosen type of road in a cell, or can't remove the road there. Null if the player can.</summary>
    Lkey? GetObstacle(Vector2Int cell)
    {
        bool isRemoving = _draft.Level == RoadLevel.None;
        bool isRoad = Has(HomeSceneGrid.Flags.Road);
        // The road that the farm has from the start can be changed even outside open land, but not removed.
        bool isFirstRoad = Has(HomeSceneGrid.Flags.FirstRoad);
        bool isOpen = isFirstRoad || Has(HomeSceneGrid.Flags.ExpansionUnlocked);
        bool isForRoads = RoadBehaviour.TryGetRoadLevel(cell, out _);
        if (!isOpen || !isForRoads)
            return isRemoving ? WrongCell : EditEntityTool.PlaceFarm;
        if (isRemoving)
            return isFirstRoad ? OnlyRoad : isRoad ? null : WrongCell;
        return isRoad || Has(HomeSceneGrid.Flags.FarmFree) || Has(HomeSceneGrid.Flags.Grass) ? null : PlaceInUse;

        bool Has(HomeSceneGrid.Flags flags) => HomeSceneGrid.Get()!.CellTest(cell, flags);
    }

    /// <summary>Builds or removes the road in the chosen cells, and ends the tool.</summary>
    async Task Apply()
    {
        // The chosen cells must not change until the request has completed. If it fails, the player can try again.
        using var busy = ScreenController.LockScreen();
        await _draft.Save();
        SoundConfig.C.spawnEntityEvent.PlayOnceInDefault();
        StopEditing();
    }
}
