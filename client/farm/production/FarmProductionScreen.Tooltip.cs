namespace Corvane.Gui.Farm;

// Shows a tooltip above the panel for the tool under the pointer.
public abstract partial class FarmProductionScreen<T>
{
    ProductionItemView? _hovered;

    protected ProductionItemTooltip Tip { get; } = new() { Object = { Active = false } };

    /// <summary>The tile under the pointer if its tool needs the tooltip, otherwise null.</summary>
    /// <remarks>While the game restarts, the pointer can still be on a tile, but there is no profile that tells which tools are locked.</remarks>
    protected ProductionItemView? TipTarget =>
        Profile.current != null && _hovered is { IsRunning: true, Tool: { } tool } && NeedsTip(tool) ? _hovered : null;

    /// <summary>Returns whether a tool needs the tooltip while the pointer is on its tile. By default only locked tools do.</summary>
    protected virtual bool NeedsTip(IFarmProductionTool tool) => tool.RequiredLevel > 0;

    protected virtual void UpdateTip()
    {
        var target = DragActive ? null : TipTarget;
        Tip.Object.Active = target != null;
        if (target != null)
            Tip.ShowOver(target, panel);
    }

    /// <summary>Called when the pointer enters, clicks or leaves a tile.</summary>
    void OnPointed(ProductionItemView tile, bool isOver)
    {
        // The next tile may be entered before the previous one is left.
        if (!isOver && tile != _hovered)
            return;
        var targetBefore = TipTarget;
        _hovered = isOver ? tile : null;
        if (TipTarget != targetBefore && !DragActive)
            UpdateTip();
    }
}
