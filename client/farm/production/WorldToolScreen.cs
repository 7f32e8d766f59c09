using Corvane.Farm;
using Corvane.Kit;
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

    /// <summary>Half the width of the tooltip, which stays on the screen.</summary>
    const float HalfTip = 225;

    /// <summary>Above the paper: the chosen tile stands up.</summary>
    const float Room = 30;

    /// <summary>In heights of the screen. What is farther away doesn't fit above the panel.</summary>
    const float FarthestNeighbour = .4f;

    /// <summary>In cells: a fast pointer skips some between two frames.</summary>
    const float SweepStep = .2f;

    readonly HorizontalScrollRectEx _scroll = new();
    readonly Row _row;
    readonly ProductionItemTooltip _tip = new();

    string? _chosen;
    readonly List<T> _passed = [];
    Task _applying = Task.CompletedTask;
    T? _under;
    Vector2? _lastPoint;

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

    /// <summary>A press on a building uses the chosen tool there. Else it only selects the building.</summary>
    protected abstract bool WorksOnPress { get; }

    ProductionItemView? ChosenView => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Icon == _chosen);

    public override async Task Setup(T entity)
    {
        await base.Setup(entity);
        _chosen = null;
        KeepInSight();
    }

    public virtual void ChangeEntity(T entity)
    {
        DeselectEntity();
        Entity = entity;
        SelectEntity();
        OnRefresh();
    }

    protected override void StartPress(Vector2 point)
    {
        if (!WorksOnPress || ChosenView?.Tool is not { CanUse: true } tool || EntityAt(point, tool) is not { } entity)
            return;
        if (entity != Entity)
            ChangeEntity(entity);
        StartTool(ChosenView?.Tool ?? tool);
        Sweep(point);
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
        SelectEntity();
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        var done = base.OnDeactivate(pop);
        DeselectEntity();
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

    /// <summary>The tool comes over a building: the selected one has to be the first.</summary>
    protected abstract bool MayTouch(T entity);

    protected virtual void OnApplied(T entity, bool result) { }

    /// <summary>The tool that is in the hand when the screen opens.</summary>
    protected virtual IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) => tools.FirstOrDefault(tool => tool.CanUse);

    protected virtual void OnChosen(IFarmProductionTool tool) { }

    /// <summary>No building waits for the tool any more.</summary>
    protected bool IsAllDone(IFarmProductionTool tool) => !AllOfKind.Any(tool.Suits);

    protected void SetTools(IReadOnlyList<IFarmProductionTool> tools)
    {
        ItemsList.SetData(tools);
        UpdateContainerSize(tools.Count);
        if (ChosenView == null)
            _chosen = GetDefaultTool(tools)?.Icon;
        ShowChosen();
    }

    protected override void OnStartDragInternal()
    {
        (_lastPoint, _under) = (null, null);
        _passed.Clear();
        if (!IsDraggedOut)
            return;
        Outline(currentTool);
        // Where it was taken there is nothing to do with it yet.
        _lastPoint = App.Input.Mouse;
        if (currentTool!.ShowTooltipOnDrag)
        {
            _tip.Show(currentTool);
            dragItem.Object.AddChild(_tip);
            _tip.Rect.Position = new(0, dragItem.Rect.Height / 2);
        }
    }

    protected override void OnDragInternal(Vector2 point)
    {
        if (!IsDraggedOut || currentTool!.HideOnDrag || !panel.Rect.ContainsScreen(point))
            Sweep(point);
        else
            _lastPoint = point;
    }

    protected override Task OnEndDragInternal()
    {
        panel.Object.AddChild(_tip);
        var sending = base.OnEndDragInternal();
        // What is done needs no more explanation, and goods fly there.
        if (IsAllDone(currentTool!))
            _tip.Object.Active = false;
        else
            PlaceTip();
        return sending;
    }

    IEnumerable<T> AllOfKind => Scene.PlayerMap.PlayerEntities.OfType<T>();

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
        if (!wasChosen || !tool.Suits(Entity))
            return;
        StartTool(tool);
        Touch(Entity);
        EndDrag();
    }

    /// <summary>Another building of the kind is selected, if there is something to do.</summary>
    protected override void TapWorld(Vector2 point)
    {
        if (EntityAt(point) is not { } same || !CanSelect(same))
            base.TapWorld(point);
        else if (same != Entity)
            ChangeEntity(same);
    }

    /// <summary>The building on that point of the ground; else one that stands before it. With a tool, only one that waits for it.</summary>
    T? EntityAt(Vector2 point, IFarmProductionTool? tool = null)
    {
        bool Fits(T entity) => tool?.Suits(entity) != false;
        if (Scene.PlayerMap.GetEntity(WorldController.Instance!.ScreenToFieldPos(point)) is T onGround && Fits(onGround))
            return onGround;
        foreach (var hit in Scene.Raycast(point))
            if (hit.Object.GetAbove<T>() is { } entity && Fits(entity))
                return entity;
        return null;
    }

    /// <summary>Works on every building between the last point and this one, once for each time that the pointer comes over it.</summary>
    void Sweep(Vector2 point)
    {
        var from = _lastPoint ?? point;
        _lastPoint = point;
        var world = WorldController.Instance!;
        int steps = 1 + (int)(Vector2.Distance(world.ScreenToFieldPos(from), world.ScreenToFieldPos(point)) / SweepStep);
        for (int i = 1; i <= steps; i++)
        {
            var entity = EntityAt(Vector2.Lerp(from, point, i / (float)steps), currentTool);
            if (entity == _under)
                continue;
            _under = entity;
            if (entity == null)
                continue;
            _tip.Object.Active = false;
            if (MayTouch(entity))
                TouchAll(entity);
            else
                _passed.Add(entity);
        }
    }

    /// <summary>Those that the pointer met before the selected one get their turn, too.</summary>
    void TouchAll(T entity)
    {
        Touch(entity);
        foreach (var earlier in _passed)
            if (MayTouch(earlier))
                Touch(earlier);
        _passed.Clear();
    }

    void Touch(T entity)
    {
        _applying = Apply(_applying, currentTool!, entity);
        _applying.Forget();
    }

    /// <summary>One after the other, in the order in which the pointer met them.</summary>
    async Task Apply(Task previous, IFarmProductionTool tool, T entity)
    {
        using var busy = entity.Lock();
        // One that was refused doesn't keep the others from it.
        await previous.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        if (entity.IsDestroyed)
            return;
        bool result = await tool.Apply(entity, slotId: 0);
        if (!entity.IsDestroyed)
            entity.SetOutline(false);
        _tip.Object.Active = false;
        OnApplied(entity, result);
    }

    /// <summary>The tools work on neighbours, too: those in front of the building must not lie behind the panel and its tooltip.</summary>
    void KeepInSight()
    {
        var world = WorldController.Instance!;
        float Height(EntityBehaviour entity) => world.WorldToScreenPos(entity.Object.WorldPosition).Y / App.Window.Size.Y;
        float inFront = AllOfKind.Max(neighbour => Height(Entity) - Height(neighbour) is < FarthestNeighbour and var below ? below : 0);
        world.KeepInSight(Entity, MathF.Min(.48f + inFront, .72f));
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

    void PlaceTip()
    {
        var view = ChosenView;
        _tip.Object.Active = view != null;
        if (view == null || !IsRunning || DragActive)
            return;
        _tip.Show(view.Tool!);
        Rect.LayoutNow();
        float reach = ScreenWidth / 2 / panel.Object.Scale.X - HalfTip;
        float x = Math.Clamp(view.Rect.In(panel.Rect).Center.X, -reach, reach);
        // The title stands at the left.
        bool isOverTitle = x - HalfTip < panel.Board.Rect.In(panel.Rect).Max.X;
        _tip.Rect.Position = new(x, panel.Rect.Height / 2 + (isOverTitle ? 66 : 22));
    }

    /// <summary>All buildings that wait for the tool; without one, none.</summary>
    void Outline(IFarmProductionTool? tool)
    {
        foreach (var entity in AllOfKind)
            entity.SetOutline(tool?.Suits(entity) == true);
    }
}
