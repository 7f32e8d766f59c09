namespace Corvane.Gui.Farm;

// Follows the use of a tool. The base class calls these methods in this order:
// 1. OnStartDragInternal, when the player drags a tool out of the panel, clicks the chosen tool again or presses a building.
// 2. OnDragInternal, for each movement of the pointer.
// 3. OnToolReleased, if the player releases a tool that was dragged out of the panel.
// 4. OnEndDragInternal, at the end of each use.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>Uses the current tool, or the last one, on the buildings under the pointer. Only valid after the player has taken a tool.</summary>
    WorldSweep _sweep = null!;

    /// <summary>Whether no building needed the tools any more after their last use. The panel then stays hidden until it closes.</summary>
    bool _isAllDone;

    protected override bool HasUsedTool => _sweep.HasUsedTool;
    protected override bool StaysHidden => _isAllDone || base.StaysHidden;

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
        // A visible panel covers the buildings behind it.
        if (isOverPanel && IsPanelShown)
            _sweep.SkipTo(point);
        // If the panel is hidden, the player can reach them, but only after the tool has left the panel's area once.
        else if (!isOverPanel || _sweep.HasLeftPanel)
            _sweep.MoveTo(point);
    }

    protected override void OnToolReleased() => _sweep.UsePassed();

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
        // A drag out of the panel ends the work if it has used the tool. Clicks and presses can follow each other as long as any building needs the tools.
        bool isDone = IsDraggedOut ? HasUsedTool : _isAllDone;
        ContinueOrClose(isDone);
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
