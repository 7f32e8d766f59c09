namespace Corvane.Gui;

/// <summary>Whoever presses while a screen still closes, and then drags, means the land behind it: it gets the drag as soon as it may.</summary>
sealed class EarlyPress : UIComponent, IPointerDown
{
    readonly Held _held = new();

    public void OnPointerDown(PointerEvent e)
    {
        // The shield may be gone before the pointer moves.
        if (_held.Object.Parent == null)
            Object.Parent!.AddChild(_held);
        e.Dragged = _held;
    }

    sealed class Held : UIComponent, IPointerDrag
    {
        public void OnPointerDrag(PointerEvent e)
        {
            if (ScreenController.Instance is { Locked: false, IsSceneBlocked: false } screens && App.Pointers.Gate == null)
                e.Dragged = screens.Ground.Alive();
        }
    }
}
