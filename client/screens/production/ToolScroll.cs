namespace Corvane.Gui;

/// <summary>Scrolls sideways. A drag that leaves it upwards takes a tool out instead.</summary>
public sealed class ToolScroll : ScrollView
{
    bool _isTaking;

    public Action<PointerEvent>? Taken { get; set; }
    public Action<PointerEvent>? Moved { get; set; }
    public Action<PointerEvent>? Dropped { get; set; }

    public override void OnPointerDragBegin(PointerEvent e)
    {
        var way = e.Position - e.PressPosition;
        // The way to most buildings goes aside, too.
        _isTaking = !Horizontal || way.Y > MathF.Abs(way.X) * .35f;
        if (_isTaking)
            Taken?.Invoke(e);
        else
            base.OnPointerDragBegin(e);
    }

    public override void OnPointerDrag(PointerEvent e)
    {
        if (_isTaking)
            Moved?.Invoke(e);
        else
            base.OnPointerDrag(e);
    }

    public override void OnPointerDragEnd(PointerEvent e)
    {
        if (_isTaking)
            Dropped?.Invoke(e);
        else
            base.OnPointerDragEnd(e);
    }
}
