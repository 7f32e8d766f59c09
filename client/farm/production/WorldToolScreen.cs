using Corvane.Farm;
using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>A panel with tools for buildings in the world. The player can still click the buildings above the panel.</summary>
/// <remarks>
/// The player drags a tool out and over the buildings, or chooses it with a click and then presses the buildings (<see cref="StartPress"/>). Both begin a
/// <see cref="WorldSweep{T}"/> (<see cref="OnStartDragInternal"/>), which uses the tool while the pointer moves, until its release
/// (<see cref="OnEndDragInternal"/>). This part contains the tools. The other part shows where they can be used, with outlines, tooltips and a hint.
/// </remarks>
public abstract partial class WorldToolScreen<T> : FarmProductionScreen<T>, ISweepHost<T> where T : ProductionEntityBehaviour
{
    const float TileWidth = 150, Gap = 18, Padding = 26, MinWidth = 480;

    /// <summary>The number of tiles that are visible at the same time. The last one is cut off, so that the player notices that the list scrolls.</summary>
    const float MostTiles = 8.5f;

    /// <summary>The width of the panel's frame on each side, in UI units.</summary>
    const float Frame = 18;

    /// <summary>The additional space above the tiles, because the chosen tile is raised. In UI units.</summary>
    const float SpaceAbove = 30;

    readonly HorizontalScrollRectEx _scroll = new();
    readonly Row _row;

    /// <summary>The icon of the chosen tool, or null. The tools themselves are replaced whenever the panel is updated.</summary>
    string? _chosen;

    /// <summary>The current use of a tool, or the previous one if no tool is in use.</summary>
    WorldSweep<T>? _sweep;

    /// <summary>Whether the player has used a tool on all buildings that needed it.</summary>
    bool _isAllDone;

    /// <summary>The time at which the player last selected another building with a click, in seconds.</summary>
    double _selectedAt = double.NegativeInfinity;

    protected WorldToolScreen() : base(new(TileWidth, 168), new Row { Gap = Gap, FitsWidth = true, Align = new(0, 1) })
    {
        _row = ItemsList.container.Object.Get<Row>()!;
        _scroll.Content = ItemsList.container.Rect;
        _scroll.OnAreaChanged = PlaceTip;
        ListenTo(_scroll);
        panel.Content.Add(_scroll.In(Anchor.Fill, new(4, -SpaceAbove, 4, 0)));
    }

    protected static HomeScene Scene => WorldController.Instance!.Home!;

    protected override bool StaysHidden => _isAllDone || base.StaysHidden;

    protected override bool HasUsedTool => _sweep!.HasBegun;

    ProductionItemView? ChosenView => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Icon == _chosen);

    /// <summary>All buildings for which the panel can be used.</summary>
    IEnumerable<T> AllOfKind => Scene.PlayerMap.PlayerEntities.OfType<T>();

    /// <summary>Whether any building needs one of the tools in the panel.</summary>
    bool HasWork => AllOfKind.Any(HasToolFor);

    bool HasToolFor(T entity) => ItemsList.Elements.Any(view => view.Tool?.Suits(entity) == true);

    /// <summary>Whether a press on a building uses the chosen tool there. Otherwise the press only selects the building.</summary>
    protected abstract bool WorksOnPress { get; }

    protected virtual void SelectEntity() { }

    protected virtual void DeselectEntity() { }

    /// <summary>Returns whether a click on a building selects it. Otherwise the click closes the panel.</summary>
    protected abstract bool CanSelect(T entity);

    /// <summary>Whether the selected building no longer needs the current tool.</summary>
    protected abstract bool IsSelectedDone { get; }

    protected virtual bool CanUseToolOn(T entity) => true;

    /// <summary>Returns the tool that is chosen until the player chooses another one, or null.</summary>
    protected virtual IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) => tools.FirstOrDefault(tool => tool.CanUse);

    protected virtual void OnChosen(IFarmProductionTool tool) { }

    /// <summary>Called when the player has finished using a tool. Closes the panel if it isn't needed any more, but not during tutorials.</summary>
    protected virtual void OnSwept(bool isDone)
    {
        if (isDone && !TutorialSystem.active)
            Close();
    }

    public override async Task Setup(T entity)
    {
        await base.Setup(entity);
        _chosen = null;
        _isAllDone = false;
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

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        // Positions the tooltip only now, because the tiles had no positions before.
        PlaceTip();
        return opening;
    }

    protected internal override Task OnActivate(bool push)
    {
        // Outlines the remaining buildings when the player returns from a question about missing items.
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

    void UpdateContainerSize(int count)
    {
        _scroll.Horizontal = count > MostTiles;
        float tiles = MathF.Min(count, MostTiles) * (TileWidth + Gap) - Gap;
        float width = MathF.Max(MinWidth, tiles + 2 * Padding);
        float side = (width - tiles) / 2;
        _row.Padding = new(side, SpaceAbove + 36, side, 0);
        panel.Rect.Size = new(width + 2 * Frame, 266);
        // Only scales the panel. The caller positions the tooltip after it has updated the chosen tool.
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

    /// <summary>Chooses a tool. A click on the tool that is already chosen uses it on the selected building.</summary>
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

    /// <summary>Selects the clicked building, or closes the panel if the click can't select anything.</summary>
    protected override void TapWorld(Press press)
    {
        if (WorldSweep<T>.Find(press.Point) is not { } same || !CanSelect(same))
            base.TapWorld(press);
        else if (same != Entity || !HasToolFor(Entity))
        {
            _selectedAt = press.Since;
            ChangeEntity(same);
        }
    }

    protected override void StartPress(Vector2 point)
    {
        if (!WorksOnPress || ChosenView?.Tool is not { CanUse: true } tool || WorldSweep<T>.Find(point, tool) is not { } entity)
            return;
        bool isSecondClick = entity == Entity && App.Pointers.IsSecondClick(_selectedAt);
        if (entity != Entity)
            ChangeEntity(entity);
        // Selecting another building has updated the tools.
        tool = ChosenView?.Tool ?? tool;
        ShowToolPicture(tool);
        MoveToolPicture(point);
        StartTool(tool);
        // The second click of a double click must not sow, unless it becomes a drag. Harvesting needs no such protection, because it is free.
        if (isSecondClick && tool is not IHarvestTool)
        {
            App.Pointers.Ignore(entity.Object, "a double click only selects it");
            _sweep!.SkipTo(point);
        }
        else
            _sweep!.MoveTo(point);
    }

    protected override void OnStartDragInternal()
    {
        _beginHere.DestroyObject();
        _sweep = new(this, currentTool!, Entity, before: _sweep);
        // Hides the tooltips above the building, because they would cover other buildings while the player uses the tool.
        DeselectEntity();
        OnChosen(currentTool!);
        if (!IsDraggedOut)
            return;
        bool isHarvest = currentTool is IHarvestTool;
        Outline(currentTool, all: isHarvest);
        // The path starts where the player pressed the tool's tile in the panel. The tool isn't used before the pointer has left the panel.
        _sweep.SkipTo(ToolPressPosition);
        // Tutorials show their own hints.
        if (TutorialSystem.active)
            return;
        if (!IsSelectedDone && !isHarvest)
            _beginHere = SimpleBubble.KeepOver(Entity, BeginHere);
        if (currentTool!.ShowTooltipOnDrag)
            AttachTipToPointer();
    }

    protected override void OnDragInternal(Vector2 point)
    {
        bool isInPanel = IsDraggedOut && panel.Rect.ContainsScreen(point);
        _sweep!.IsOut |= !isInPanel;
        if (isInPanel && !currentTool!.HideOnDrag)
            _sweep.SkipTo(point);
        // Even if the panel is hidden, the tool isn't used until the pointer has left the panel's area.
        else if (_sweep.IsOut)
            _sweep.MoveTo(point);
    }

    protected override void OnToolReleased() => _sweep!.LetGo();

    protected override Task OnEndDragInternal()
    {
        if (!_sweep!.HasBegun)
        {
            Outline(currentTool);
            HideBeginHere().Forget();
        }
        panel.Object.AddChild(Tip);
        var sending = base.OnEndDragInternal();
        _isAllDone = !AllOfKind.Any(currentTool!.Suits);
        // When no building needs the tool any more, its tooltip isn't needed either, and it would cover the flying items.
        if (_isAllDone)
            HideTip();
        else
            PlaceTip();
        // A drag is a complete use of the tool. After a click, the player can continue while any building needs the tool.
        bool isDone = IsDraggedOut ? _sweep.HasBegun : _isAllDone || Entity.IsDestroyed;
        OnSwept(isDone);
        return sending;
    }

    /// <summary>Shows the tooltip of the current tool above its picture at the pointer, until the tool is released.</summary>
    void AttachTipToPointer()
    {
        Tip.Show(currentTool!);
        dragItem.Object.AddChild(Tip);
        Tip.Rect.Position = new(0, dragItem.Rect.Height / 2);
    }

    bool ISweepHost<T>.IsFirstDone => IsSelectedDone;

    bool ISweepHost<T>.IsInPanel(Vector2 point) => panel.Rect.ContainsScreen(point);

    bool ISweepHost<T>.CanUseOn(T entity) => CanUseToolOn(entity);

    void ISweepHost<T>.OnBuildingReached() => HideTip();

    void ISweepHost<T>.OnBegun()
    {
        _beginHere.DestroyObject();
        Outline(currentTool, all: true);
    }

    void ISweepHost<T>.OnApplied(bool result)
    {
        HideTip();
        if (result)
            SwingToolPicture();
        // The player may have released the tool before answering a question about missing items. Only now is it known whether any work is left.
        if (!DragActive && active)
            OnSwept(!HasWork);
    }
}
