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
public abstract partial class WorldToolScreen<T> : FarmProductionScreen<T> where T : ProductionEntityBehaviour
{
    const float TileWidth = 150, Gap = 18, Padding = 26, MostTiles = 8.5f;

    /// <summary>Of the panel, beside its paper.</summary>
    const float Frame = 18;

    /// <summary>Above the paper: the chosen tile stands up.</summary>
    const float Room = 30;

    readonly HorizontalScrollRectEx _scroll = new();
    readonly Row _row;

    string? _chosen;

    /// <summary>The latest one.</summary>
    WorldSweep<T>? _sweep;

    /// <summary>The tool was outside the panel since it was taken.</summary>
    bool _isOut;

    /// <summary>The last tool has left nothing to do.</summary>
    bool _isAllDone;

    /// <summary>When the player last clicked another building to select it.</summary>
    double _selectedAt = double.NegativeInfinity;

    protected WorldToolScreen() : base(new(TileWidth, 168), new Row { Gap = Gap, FitsWidth = true, Align = new(0, 1) })
    {
        _row = ItemsList.container.Object.Get<Row>()!;
        _scroll.Rect.Anchor = Anchor.Fill;
        _scroll.Rect.Margins = new(4, -Room, 4, 0);
        _scroll.Content = ItemsList.container.Rect;
        _scroll.OnAreaChanged = PlaceTip;
        ListenTo(_scroll);
        panel.Content.Object.AddChild(_scroll);
    }

    protected static HomeScene Scene => WorldController.Instance!.Home!;

    protected override bool StaysHidden => _isAllDone || base.StaysHidden;

    protected override bool HasUsedTool => _sweep!.HasBegun;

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
        bool isSecondClick = entity == Entity && App.Pointers.Now - _selectedAt < ClickDelay.SecondClickTime;
        if (entity != Entity)
            ChangeEntity(entity);
        tool = ChosenView?.Tool ?? tool;
        ShowInHand(tool);
        MoveHand(point);
        StartTool(tool);
        // A double click on an empty field only selects it, but a sweep may begin there. Harvesting costs nothing and needs no such guard.
        if (isSecondClick && tool is not IHarvestTool)
            _sweep!.SkipTo(point);
        else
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
            IsInPanel = panel.Rect.ContainsScreen,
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
        _sweep.SkipTo(TakenAt);
        // Lessons say what it is for, and show the whole way.
        if (TutorialSystem.active)
            return;
        if (!IsServed && !isHarvest)
            _beginHere = SimpleBubble.KeepOver(Entity, BeginHere);
        if (currentTool!.ShowTooltipOnDrag)
        {
            Tip.Show(currentTool);
            dragItem.Object.AddChild(Tip);
            Tip.Rect.Position = new(0, dragItem.Rect.Height / 2);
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
        panel.Object.AddChild(Tip);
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
        {
            _selectedAt = press.Since;
            ChangeEntity(same);
        }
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
}
