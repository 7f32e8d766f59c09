namespace Corvane.Gui;

/// <summary>
/// Put together anew for each showing: <c>tooltip.Add(new TooltipHeader()).SetData(title); tooltip.Show(button.Rect, factory);</c>.
/// When what it follows changes, it goes, since its parts may no longer be true.
/// </summary>
public class ConstructibleTooltip : TooltipBase
{
    readonly Panel _parts;
    readonly List<TooltipWidget> _itemsToClear = [], _itemsToDisable = [];

    /// <param name="widgets">Parts that are there all the time, and shown when they are added.</param>
    public ConstructibleTooltip(params ReadOnlySpan<TooltipWidget> widgets) : this(new Panel { With = [new Column { Gap = 16, Align = new(.5f, 1) }] })
    {
        foreach (var widget in widgets)
        {
            widget.tooltip = this;
            widget.Object.Active = false;
            _parts.Object.AddChild(widget);
        }
    }

    /// <param name="parts">May hold other things, too. Its layout group places the parts.</param>
    protected ConstructibleTooltip(Panel parts) : base(parts) => _parts = parts;

    /// <summary>Adds a part below the others. One that was made for this showing goes with it.</summary>
    public T Add<T>(T widget) where T : TooltipWidget
    {
        if (widget.Object.Parent == _parts.Object)
        {
            widget.Object.SiblingIndex = -1;
            widget.Object.Active = true;
            _itemsToDisable.Add(widget);
        }
        else
        {
            _parts.Object.AddChild(widget);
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
