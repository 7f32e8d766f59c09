using Corvane.Farm;
using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>
/// Tools for buildings of the world, which stays in reach above the panel. A tool is dragged out and swept over them, or
/// chosen by a click: then it works wherever the player presses.
/// </summary>
public abstract class WorldToolScreen<T> : FarmProductionScreen<T> where T : ProductionEntityBehaviour
{
    const float TileWidth = 150, Gap = 18, Padding = 26, MostTiles = 8.5f;

    /// <summary>Of the panel, beside its paper.</summary>
    const float Frame = 18;

    /// <summary>From the tooltip to the edge of the screen.</summary>
    const float TipMargin = 18;

    /// <summary>Above the paper: the chosen tile stands up.</summary>
    const float Room = 30;

    /// <summary>From the middle of a building to the sides and the top of the screen, and to the panel.</summary>
    const float SideMargin = .12f, TopMargin = .12f, PanelMargin = .48f;

    /// <summary>Seconds for which the player still sees where to begin.</summary>
    const float ReadingTime = 2;

    /// <summary>In widths and heights of the screen. What is farther away doesn't fit beside the building or above the panel.</summary>
    static readonly Vector2 FarthestNeighbour = new(.25f, .4f);

    readonly HorizontalScrollRectEx _scroll = new();
    readonly Row _row;
    readonly ProductionItemTooltip _tip = new();

    string? _chosen;

    /// <summary>The latest one.</summary>
    WorldSweep<T>? _sweep;

    /// <summary>The tool was outside the panel since it was taken.</summary>
    bool _isOut;

    /// <summary>Over the selected building, until the tool gets there.</summary>
    UIComponent? _beginHere;

    /// <summary>The last tool has left nothing to do.</summary>
    bool _isAllDone;

    protected WorldToolScreen() : base(new(TileWidth, 168), new Row { Gap = Gap, FitsWidth = true, Align = new(0, 1) })
    {
        _row = ItemsList.container.Object.Get<Row>()!;
        _scroll.Rect.Anchor = Anchor.Fill;
        _scroll.Rect.Margins = new(4, -Room, 4, 0);
        _scroll.Content = ItemsList.container.Rect;
        _scroll.OnAreaChanged = PlaceTip;
        ListenTo(_scroll);
        panel.Content.Object.AddChild(_scroll);
        panel.Object.AddChild(_tip);
    }

    protected static HomeScene Scene => WorldController.Instance!.Home!;

    protected override bool StaysHidden => _isAllDone || base.StaysHidden;

    /// <summary>A press on a building uses the chosen tool there. Else it only selects the building.</summary>
    protected abstract bool WorksOnPress { get; }

    ProductionItemView? ChosenView => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Icon == _chosen);

    public override async Task Setup(T entity)
    {
        await base.Setup(entity);
        (_chosen, _isAllDone) = (null, false);
        KeepInSight();
    }

    public virtual void ChangeEntity(T entity)
    {
        DeselectEntity();
        _beginHere.DestroyObject();
        Entity = entity;
        SelectEntity();
        OnRefresh();
    }

    protected override void StartPress(Vector2 point)
    {
        if (!WorksOnPress || ChosenView?.Tool is not { CanUse: true } tool || WorldSweep<T>.Find(point, tool) is not { } entity)
            return;
        if (entity != Entity)
            ChangeEntity(entity);
        tool = ChosenView?.Tool ?? tool;
        ShowInHand(tool);
        MoveHand(point);
        StartTool(tool);
        _sweep!.MoveTo(point);
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        // Only now is it known where the tile of the tool lies.
        PlaceTip();
        return opening;
    }

    protected internal override Task OnActivate(bool push)
    {
        // Whoever was asked something in the middle goes on with the others.
        if (!push && WorksOnPress && HasWork)
            ShowChosen();
        else
            SelectEntity();
        var done = base.OnActivate(push);
        if (!push)
            OnSwept(!HasWork);
        return done;
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        var done = base.OnDeactivate(pop);
        DeselectEntity();
        _beginHere.DestroyObject();
        Outline(null);
        return done;
    }

    protected override void Arrange()
    {
        base.Arrange();
        PlaceTip();
    }

    protected virtual void SelectEntity() { }

    protected virtual void DeselectEntity() { }

    /// <summary>There is something to do with it.</summary>
    protected abstract bool CanSelect(T entity);

    /// <summary>The selected building needs the tool no more, so it may go to others at once.</summary>
    protected abstract bool IsServed { get; }

    protected virtual bool MayTouch(T entity) => true;

    /// <summary>The tool that is in the hand when the screen opens.</summary>
    protected virtual IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) => tools.FirstOrDefault(tool => tool.CanUse);

    protected virtual void OnChosen(IFarmProductionTool tool) { }

    /// <summary>The player has let the tool go.</summary>
    /// <param name="isDone">The panel isn't needed any more. In a tutorial it stays.</param>
    protected virtual void OnSwept(bool isDone)
    {
        if (isDone && !TutorialSystem.active)
            Close();
    }

    protected void SetTools(IReadOnlyList<IFarmProductionTool> tools)
    {
        ItemsList.SetData(tools);
        UpdateContainerSize(tools.Count);
        if (ChosenView == null)
        {
            _chosen = GetDefaultTool(tools)?.Icon;
            if (ChosenView is { } chosen)
                _scroll.ScrollTo(chosen.Rect, seconds: 0);
        }
        ShowChosen();
    }

    protected override void OnStartDragInternal()
    {
        _beginHere.DestroyObject();
        _sweep = new(currentTool!, Entity, before: _sweep)
        {
            IsFirstServed = () => IsServed,
            Begun = () =>
            {
                _beginHere.DestroyObject();
                Outline(currentTool, all: true);
            },
            MayTouch = MayTouch,
            Met = HideTip,
            Applied = OnApplied,
        };
        // What hangs over the building would be in the way.
        DeselectEntity();
        OnChosen(currentTool!);
        if (!IsDraggedOut)
            return;
        bool isHarvest = currentTool is IHarvestTool;
        Outline(currentTool, all: isHarvest);
        // Where it was taken there is nothing to do with it yet.
        _isOut = false;
        _sweep.SkipTo(WorldController.Touch ?? App.Input.Mouse);
        // Lessons say what it is for, and show the whole way.
        if (TutorialSystem.active)
            return;
        if (!IsServed && !isHarvest)
            _beginHere = SimpleBubble.KeepOver(Entity, BeginHere);
        if (currentTool!.ShowTooltipOnDrag)
        {
            _tip.Show(currentTool);
            dragItem.Object.AddChild(_tip);
            _tip.Rect.Position = new(0, dragItem.Rect.Height / 2);
        }
    }

    protected override void OnDragInternal(Vector2 point)
    {
        bool isInPanel = IsDraggedOut && panel.Rect.ContainsScreen(point);
        _isOut |= !isInPanel;
        if (isInPanel && !currentTool!.HideOnDrag)
            _sweep!.SkipTo(point);
        // One that is let go before it has left the panel is put back. What lies behind the panel gets its turn as it leaves.
        else if (_isOut)
            _sweep!.MoveTo(point);
    }

    protected override void OnLetGo() => _sweep!.LetGo();

    protected override Task OnEndDragInternal()
    {
        if (!_sweep!.HasBegun)
        {
            Outline(currentTool);
            HideBeginHere().Forget();
        }
        panel.Object.AddChild(_tip);
        var sending = base.OnEndDragInternal();
        _isAllDone = !AllOfKind.Any(currentTool!.Suits);
        // What is done needs no more explanation, and goods fly there.
        if (_isAllDone)
            HideTip();
        else
            PlaceTip();
        OnSwept(IsDraggedOut ? _sweep.HasBegun : _isAllDone || Entity.IsDestroyed);
        return sending;
    }

    void OnApplied(bool result)
    {
        HideTip();
        if (result)
            SwingInHand();
        // A question has taken longer than the sweep.
        if (!DragActive && active)
            OnSwept(!HasWork);
    }

    /// <summary>Whoever has let the tool go elsewhere has time to read it.</summary>
    async Task HideBeginHere()
    {
        var words = _beginHere;
        await Wait.RealSeconds(ReadingTime);
        words.DestroyObject();
    }

    IEnumerable<T> AllOfKind => Scene.PlayerMap.PlayerEntities.OfType<T>();

    /// <summary>Some building waits for one of the tools that are shown.</summary>
    bool HasWork => AllOfKind.Any(HasToolFor);

    bool HasToolFor(T entity) => ItemsList.Elements.Any(view => view.Tool?.Suits(entity) == true);

    /// <summary>A click takes the tool in the hand. One that is there already works on the selected building.</summary>
    protected override void ClickTool(ProductionItemView view)
    {
        if (view.Tool is not { } tool)
            return;
        if (!tool.CanUse)
        {
            view.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return;
        }
        bool wasChosen = view.IsChosen;
        _chosen = tool.Icon;
        OnChosen(tool);
        ShowChosen();
        if (!wasChosen)
            SoundConfig.C.productionTooltipShow.PlayOnceInUI();
        if (!wasChosen || !tool.Suits(Entity))
            return;
        StartTool(tool);
        _sweep!.Touch(Entity);
        EndDrag();
    }

    /// <summary>Another building of the kind is selected, if there is something to do; or the same, when it needs other tools by now.</summary>
    protected override void TapWorld(Press press)
    {
        if (WorldSweep<T>.Find(press.Point) is not { } same || !CanSelect(same))
            base.TapWorld(press);
        else if (same != Entity || !HasToolFor(Entity))
            ChangeEntity(same);
    }

    /// <summary>The tools work on neighbours, too: they must lie neither behind the panel and its tooltip nor outside the window.</summary>
    void KeepInSight()
    {
        var world = WorldController.Instance!;
        Vector2 Place(EntityBehaviour entity) => world.WorldToScreenPos(entity.Object.WorldPosition) / App.Window.Size;
        var (place, least, most) = (Place(Entity), Vector2.Zero, Vector2.Zero);
        foreach (var neighbour in AllOfKind)
            if (Place(neighbour) - place is var way && MathF.Abs(way.X) < FarthestNeighbour.X && MathF.Abs(way.Y) < FarthestNeighbour.Y)
                (least, most) = (Vector2.Min(least, way), Vector2.Max(most, way));
        Vector2 from = new(SideMargin - least.X, MathF.Min(PanelMargin - least.Y, .72f)), to = Vector2.One - new Vector2(SideMargin, TopMargin) - most;
        world.KeepInSight(Entity, from, Vector2.Max(from, to));
    }

    void UpdateContainerSize(int count)
    {
        _scroll.Horizontal = count > MostTiles;
        float tiles = MathF.Min(count, MostTiles) * (TileWidth + Gap) - Gap, width = MathF.Max(480, tiles + 2 * Padding);
        float side = (width - tiles) / 2;
        _row.Padding = new(side, Room + 36, side, 0);
        panel.Rect.Size = new(width + 2 * Frame, 266);
        base.Arrange();
    }

    void ShowChosen()
    {
        foreach (var view in ItemsList.Elements)
            view.IsChosen = view.Tool?.Icon == _chosen;
        PlaceTip();
        if (!DragActive)
            Outline(ChosenView?.Tool);
    }

    /// <summary>The list can be scrolled away from it.</summary>
    bool IsInSight(ProductionItemView view)
    {
        if (!IsRunning)
            return true;
        float middle = view.Rect.In(_scroll.Rect).Center.X;
        return middle > _scroll.Rect.Local.X && middle < _scroll.Rect.Local.Right;
    }

    void HideTip()
    {
        if (_tip.Object.Active)
            SoundConfig.C.productionTooltipHide.PlayOnceInUI();
        _tip.Object.Active = false;
    }

    void PlaceTip()
    {
        var view = ChosenView;
        _tip.Object.Active = view != null && (DragActive || IsInSight(view));
        if (view == null || !IsRunning || DragActive)
            return;
        _tip.Show(view.Tool!);
        Rect.LayoutNow();
        float half = _tip.Width / 2, reach = ScreenWidth / 2 / panel.Object.Scale.X - half - TipMargin, tool = view.Rect.In(panel.Rect).Center.X;
        float x = Math.Clamp(tool, -reach, reach);
        _tip.PointAt(tool - x);
        // The title stands at the left.
        bool isOverTitle = x - half < panel.Board.Rect.In(panel.Rect).Max.X;
        _tip.Rect.Position = new(x, panel.Rect.Height / 2 + (isOverTitle ? 66 : 22));
    }

    /// <summary>Shows where the tool can be used: first on the selected building, and then on all that wait for it.</summary>
    void Outline(IFarmProductionTool? tool, bool all = false)
    {
        bool isFirst = !all && tool?.Suits(Entity) == true;
        foreach (var entity in AllOfKind)
            entity.SetOutline(isFirst ? entity == Entity : tool?.Suits(entity) == true);
    }
}
