namespace Corvane.World;

/// <summary>Lets signs receive only clicks. Drags and wheel turns over a sign go to the world below, and so do clicks while the player holds a tool.</summary>
sealed class SignDragForwarder : UIComponent, IPointerDragBegin, IPointerScroll, IPointerFilter
{
    public bool Accepts(Vector2 screenPoint) => WorldController.Instance?.CurrentScene?.WorldTool is not { Subject: null };

    public void OnPointerDragBegin(PointerEvent e) => e.Dragged = WorldController.Instance?.Object;

    public void OnPointerScroll(PointerEvent e)
    {
        if (WorldController.Instance is { } world)
            App.Pointers.Send(PointerKind.Scroll, e, world);
    }
}
