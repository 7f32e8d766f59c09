namespace Corvane.World;

/// <summary>Signs only take clicks. Who drags one, or turns the wheel over it, means the land below; so does who has something in their hand.</summary>
sealed class DragsOfTheWorld : UIComponent, IPointerDragBegin, IPointerScroll, IPointerFilter
{
    public bool Accepts(Vector2 screenPoint) => WorldController.Instance?.CurrentScene?.WorldTool is not { Subject: null };

    public void OnPointerDragBegin(PointerEvent e) => e.Dragged = WorldController.Instance?.Object;

    public void OnPointerScroll(PointerEvent e)
    {
        if (WorldController.Instance is { } world)
            App.Pointers.Send(PointerKind.Scroll, e, world);
    }
}
