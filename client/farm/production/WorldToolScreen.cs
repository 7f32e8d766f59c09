using Corvane.Farm;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>A panel with tools for buildings in the world. The player can still click the buildings above the panel.</summary>
/// <remarks>
/// The player drags a tool out and over the buildings, or chooses it with a click and then presses the buildings. Both begin a <see cref="WorldSweep"/>
/// (<see cref="OnStartDragInternal"/>), which uses the tool while the pointer moves, until its release (<see cref="OnEndDragInternal"/>).
/// This part contains the tools. The other parts handle presses on buildings, show where the tools can be used, and keep the buildings in view.
/// </remarks>
public abstract partial class WorldToolScreen<T> : FarmProductionScreen<T> where T : ProductionEntityBehaviour
{
    readonly ToolStrip _strip;

    /// <summary>The current use of a tool, or the last one. Null until the player takes the first tool.</summary>
    WorldSweep _sweep = null!;

    /// <summary>Whether the player has moved the current tool out of the panel. The tool isn't used before that.</summary>
    bool _isOut;

    /// <summary>Whether no building needed the tools any more when the player released the last one. The panel then doesn't appear again.</summary>
    bool _isAllDone;

    protected WorldToolScreen()
        : base(new(ToolStrip.TileWidth, ToolStrip.TileHeight), new Row { Gap = ToolStrip.Gap, FitsWidth = true, Align = new(0, 1) })
    {
        _strip = new(ItemsList) { OnAreaChanged = PlaceTip };
        ListenTo(_strip);
        panel.Content.Add(_strip.In(Anchor.Fill, new(4, -ToolStrip.SpaceAbove, 4, 0)));
    }

    protected static HomeScene Scene => WorldController.Instance!.Home!;

    protected override bool StaysHidden => _isAllDone || base.StaysHidden;

    protected override bool HasUsedTool => _sweep.HasBegun;

    /// <summary>All buildings for which the panel can be used.</summary>
    IEnumerable<T> AllOfKind => Scene.PlayerMap.PlayerEntities.OfType<T>();

    /// <summary>Whether any building needs one of the tools in the panel. Otherwise, the panel closes.</summary>
    bool HasWork => AllOfKind.Any(HasToolFor);

    bool HasToolFor(T entity) => ItemsList.Elements.Any(view => view.Tool?.Suits(entity) == true);

    /// <summary>Whether the selected building no longer needs the current tool.</summary>
    protected abstract bool IsSelectedDone { get; }

    /// <summary>Returns whether the tool may be used on a building. Called once before each use, so that overrides can note the building.</summary>
    protected virtual bool CanUseToolOn(T entity) => true;

    /// <summary>Returns the tool that is chosen until the player chooses another one, or null.</summary>
    protected virtual IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) => tools.FirstOrDefault(tool => tool.CanUse);

    /// <summary>Called when the player has chosen a tool with a click, and when the use of a tool begins.</summary>
    protected virtual void OnChosen(IFarmProductionTool tool) { }

    /// <summary>Called when a tool was released, when it was used after its release, and when the player returns from another screen.</summary>
    /// <param name="isDone">Whether the panel isn't needed any more. By default, this closes it, except during tutorials.</param>
    protected virtual void OnSwept(bool isDone)
    {
        if (isDone && !TutorialSystem.active)
            Close();
    }

    public override async Task Setup(T entity)
    {
        await base.Setup(entity);
        _strip.Chosen = null;
        _isAllDone = false;
        KeepInSight();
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
        // After a question about missing items, the player continues with the chosen tool. Otherwise, the panel shows the state of the selected building.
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

    /// <summary>Shows the tools. The chosen one stays chosen if it is among them.</summary>
    protected void SetTools(IReadOnlyList<IFarmProductionTool> tools)
    {
        ItemsList.SetData(tools);
        UpdateContainerSize(tools.Count);
        if (_strip.ChosenView == null)
        {
            _strip.Chosen = GetDefaultTool(tools)?.Icon;
            if (_strip.ChosenView is { } chosen)
                _strip.ScrollTo(chosen.Rect, seconds: 0);
        }
        ShowChosen();
    }

    void UpdateContainerSize(int count)
    {
        const float Frame = 18;
        panel.Rect.Size = new(_strip.Fit(count) + 2 * Frame, 266);
        ScalePanel();
    }

    void ShowChosen()
    {
        _strip.ShowChosen();
        PlaceTip();
        if (!DragActive)
            Outline(_strip.ChosenView?.Tool);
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
        _strip.Chosen = tool.Icon;
        OnChosen(tool);
        ShowChosen();
        if (!wasChosen)
            SoundConfig.C.productionTooltipShow.PlayOnceInUI();
        else if (tool.Suits(Entity))
        {
            StartTool(tool);
            _sweep.Touch(Entity);
            EndDrag();
        }
    }

    protected override void OnStartDragInternal()
    {
        _beginHere.DestroyObject();
        _sweep = new(this, currentTool, Entity, before: _sweep);
        _isOut = false;
        // Hides the tooltips above the building, because they would cover other buildings while the player uses the tool.
        DeselectEntity();
        OnChosen(currentTool);
        if (!IsDraggedOut)
            return;
        // The path starts where the player pressed the tool's tile.
        _sweep.SkipTo(ToolPressPosition);
        ShowUse(currentTool);
    }

    protected override void OnDragInternal(Vector2 point)
    {
        bool isInPanel = IsDraggedOut && panel.Rect.ContainsScreen(point);
        _isOut |= !isInPanel;
        if (isInPanel && !currentTool.HideOnDrag)
            _sweep.SkipTo(point);
        // If the panel is hidden, the player can also reach the buildings behind it, but not before the pointer has left its area.
        else if (_isOut)
            _sweep.MoveTo(point);
    }

    protected override void OnToolReleased() => _sweep.UsePassed();

    protected override Task OnEndDragInternal()
    {
        if (!_sweep.HasBegun)
        {
            Outline(currentTool);
            HideBeginHere().Forget();
        }
        panel.Object.AddChild(Tip);
        var sending = base.OnEndDragInternal();
        _isAllDone = !HasWork;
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

    /// <summary>Called after each attempt to use a tool on a building, with true if it was successful.</summary>
    void OnApplied(bool result)
    {
        HideTip();
        if (result)
            SwingToolPicture();
        // The player may have released the tool before answering a question about missing items. Only now is it known whether any work is left.
        if (!DragActive && active)
            OnSwept(!HasWork);
    }
}
