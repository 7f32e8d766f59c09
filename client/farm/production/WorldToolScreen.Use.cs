namespace Corvane.Gui.Farm;

// Follows each use of a tool: OnStartDragInternal begins it, OnDragInternal moves the tool, and OnToolReleased and OnEndDragInternal end the use.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>The current use of a tool, or the last one. Null before the first one.</summary>
    WorldSweep? _sweep;

    /// <summary>Whether no building needed a tool any more after the last use. The panel then stays hidden until it closes.</summary>
    bool _isWorkDone;

    protected override bool HasUsedTool => _sweep is { HasUsedTool: true };
    protected override bool StaysHidden => _isWorkDone || base.StaysHidden;

    /// <summary>Called when the player drags a tool out of the panel, clicks the chosen one again, or presses a building.</summary>
    protected override void OnStartDragInternal()
    {
        // Some buildings may still be waiting for the previous tool. The new use only begins when they are done.
        _sweep = new(this, currentTool, Entity, after: _sweep);
        // The tooltips above the selected building would cover other buildings.
        DeselectEntity();
        OnChosen(currentTool);
        if (!IsDraggedOut)
            return;
        ShowWhereToBegin(currentTool);
        ShowTipAtPointer(currentTool);
    }

    protected override void OnDragInternal(Vector2 point) => _sweep?.MoveTo(point);
    protected override void OnToolReleased() => _sweep?.Release();

    /// <summary>Sends the changes that the tool has made, and closes the panel if the player is done.</summary>
    protected override Task OnEndDragInternal()
    {
        if (!HasUsedTool)
            RemindOfUse(currentTool).Forget();
        // Takes the tooltip back from the pointer. Comes before the request, because that refreshes the panel, which positions the tooltip.
        panel.Object.AddChild(Tip);
        // The request usually changes the profile at once, so the remaining work is known before the server has answered.
        var sending = base.OnEndDragInternal();
        _isWorkDone = !HasWork;
        if (_isWorkDone)
            HideTip();
        else
            UpdateTip();
        // One drag out of the panel is enough for all buildings. Clicks can follow each other as long as any building needs a tool.
        bool isPlayerDone = IsDraggedOut ? HasUsedTool : _isWorkDone;
        ContinueOrClose(isPlayerDone);
        return sending;
    }
}
