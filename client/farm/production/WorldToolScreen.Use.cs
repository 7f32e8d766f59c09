namespace Corvane.Gui.Farm;

// Follows the use of a tool. It starts when the player drags a tool out of the panel, clicks the chosen tool again or presses a building. The base class calls
// OnStartDragInternal, OnDragInternal for each movement, OnToolReleased after a drag out of the panel, and OnEndDragInternal. A WorldSweep uses the tool on
// the buildings under the pointer. If such a drag has used the tool, the panel closes. After a click or press, it closes when no building needs its tools.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>The current use of a tool, or the last one. Null until the player takes the first tool.</summary>
    WorldSweep? _sweep;

    /// <summary>Whether no building needed the tools any more after their last use. The panel then stays hidden until it closes.</summary>
    bool _isAllDone;

    protected override bool HasUsedTool => _sweep is { HasUsedTool: true };
    protected override bool StaysHidden => _isAllDone || base.StaysHidden;

    /// <summary>Whether the player can begin with any building. Otherwise, buildings that the pointer passes before the selected one have to wait.</summary>
    protected abstract bool CanBeginAnywhere { get; }

    /// <summary>Returns whether the tool may be used on a building. Called once before each use, so that overrides can note the building.</summary>
    protected virtual bool CanUseToolOn(T entity) => true;

    /// <summary>Starts to use a tool that the player hasn't dragged out of the panel.</summary>
    WorldSweep StartSweep(IFarmProductionTool tool)
    {
        StartTool(tool);
        return _sweep!;
    }

    protected override void OnStartDragInternal()
    {
        _sweep = new(this, currentTool, Entity, before: _sweep);
        // Closes the tooltips above the building, because they would cover other buildings while the player uses the tool.
        DeselectEntity();
        OnChosen(currentTool);
        if (!IsDraggedOut)
            return;
        // The path starts where the player pressed the tool's tile.
        _sweep.SkipTo(ToolPosition);
        ShowWhereToBegin(currentTool);
        AttachTip(currentTool);
    }

    protected override void OnDragInternal(Vector2 point)
    {
        bool isOverPanel = IsDraggedOut && panel.Rect.ContainsScreen(point);
        // A visible panel covers the buildings behind it. If it is hidden, the player can reach them as soon as the tool has left the panel's area once.
        bool isCovered = isOverPanel && IsPanelShown;
        bool isStillLeaving = isOverPanel && !_sweep!.HasLeftPanel;
        if (isCovered)
            _sweep!.SkipTo(point);
        else if (!isStillLeaving)
            _sweep!.MoveTo(point);
    }

    protected override void OnToolReleased() => _sweep!.UsePassed();

    /// <summary>Sends the changes that the tool has made, and closes the panel if the player is done with it.</summary>
    protected override Task OnEndDragInternal()
    {
        if (!HasUsedTool)
            RemindOfUse(currentTool).Forget();
        // Returns the tooltip from the pointer to the panel. Must happen before the request, which refreshes the panel.
        panel.Object.AddChild(Tip);
        var sending = base.OnEndDragInternal();
        _isAllDone = !HasWork;
        // When no building needs the tool any more, its tooltip isn't needed either, and it would cover the flying items.
        if (_isAllDone)
            HideTip();
        else
            UpdateTip();
        // The panel can't stay open without its building, such as a felled tree.
        ContinueOrClose(isDone: IsDraggedOut ? HasUsedTool : _isAllDone || Entity.IsDestroyed);
        return sending;
    }

    /// <summary>Called after each attempt to use a tool on a building, with true if it was successful.</summary>
    void OnApplied(bool isSuccess)
    {
        HideTip();
        if (isSuccess)
            dragItem.Swing();
        // The player may have released the tool before answering a question about missing items. Only now is it known whether any work is left.
        if (!DragActive && active)
            ContinueOrClose(isDone: !HasWork);
    }
}
