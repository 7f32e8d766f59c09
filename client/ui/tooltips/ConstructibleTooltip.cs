namespace Corvane.Gui;

/// <summary>A tooltip whose content is put together each time it is shown.</summary>
/// <remarks>
/// For example, <c>tooltip.Add(new TooltipHeader()).SetData(title); tooltip.Show(button.Rect, factory);</c>. The tooltip closes when the
/// object that was passed to <c>Show</c> changes, since its content may be outdated.
/// </remarks>
public class ConstructibleTooltip : TooltipBase
{
    /// <summary>The visible parts: those that are destroyed when the tooltip closes, and those that are hidden and kept for reuse.</summary>
    readonly List<TooltipWidget> _itemsToClear = [], _itemsToDisable = [];

    /// <param name="widgets">Parts that are kept for reuse. They are only visible after a call of <see cref="Add{T}"/>.</param>
    public ConstructibleTooltip(params ReadOnlySpan<TooltipWidget> widgets)
        : this(new Panel { With = [new Column { Gap = 16, Align = new(.5f, 1) }] })
    {
        foreach (var widget in widgets)
        {
            widget.tooltip = this;
            widget.Object.Active = false;
            Parts.Object.AddChild(widget);
        }
    }

    /// <param name="parts">The container for the parts. It needs a layout group, and can contain other objects.</param>
    protected ConstructibleTooltip(Panel parts) : base(parts) => Parts = parts;

    protected Panel Parts { get; }

    /// <summary>Shows a part below the others. Closing the tooltip destroys the part, unless it was passed to the tooltip's constructor.</summary>
    public T Add<T>(T widget) where T : TooltipWidget
    {
        if (widget.Object.Parent == Parts.Object)
        {
            widget.Object.SiblingIndex = -1;
            widget.Object.Active = true;
            _itemsToDisable.Add(widget);
        }
        else
        {
            Parts.Object.AddChild(widget);
            _itemsToClear.Add(widget);
        }
        widget.tooltip = this;
        return widget;
    }

    public override void Close()
    {
        Clear();
        base.Close();
    }

    /// <summary>Removes all parts, so that others can be added while the tooltip is open. <see cref="Close"/> also does this.</summary>
    public void Clear()
    {
        foreach (var widget in _itemsToClear)
            widget.DestroyObject();
        foreach (var widget in _itemsToDisable)
            widget.Object.Active = false;
        _itemsToClear.Clear();
        _itemsToDisable.Clear();
    }

    protected override void Refresh() => Close();
}
