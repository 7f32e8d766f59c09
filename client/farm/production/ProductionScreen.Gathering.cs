namespace Corvane.Gui.Farm;

// Handles drags over the panel that don't begin on a tool. They collect the finished products over which they pass.
public abstract partial class ProductionScreen : IPointerDragBegin, IPointerDrag, IPointerDragEnd
{
    /// <summary>The previous position of the pointer during the drag, in screen pixels.</summary>
    protected Vector2 lastGatherDragPoint { get; private set; }

    /// <summary>Called for each movement. Overrides collect the products that <see cref="GetPassed"/> returns for this point.</summary>
    protected virtual void CollectReadyItem(Vector2 point) { }

    /// <summary>Called at the end of the drag. Overrides send the collected products to the server.</summary>
    protected virtual void OnEndGather() { }

    /// <summary>Returns the parts of the panel over which the pointer has moved to this point. Finds none while the screen is locked.</summary>
    /// <param name="width">The width of one part, in UI units. Points at half this distance are tested, so that a fast pointer skips no part.</param>
    protected T[] GetPassed<T>(Vector2 point, float width) where T : class =>
        [.. GUIUtils.GetElementsInSegment<T>(lastGatherDragPoint, point, width / 2 * Object.Get<Canvas>()!.ScaleFactor)];

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e) => lastGatherDragPoint = e.PressPosition;

    void IPointerDrag.OnPointerDrag(PointerEvent e) => Gather(e.Position);

    void IPointerDragEnd.OnPointerDragEnd(PointerEvent e)
    {
        Gather(e.Position);
        OnEndGather();
    }

    void Gather(Vector2 point)
    {
        if (!Locked && !DragActive)
            CollectReadyItem(point);
        lastGatherDragPoint = point;
    }
}
