namespace Corvane.Gui;

/// <summary>Handles drags that start on this component and leave the list that contains it.</summary>
public interface IDragOutHandler
{
    void OnBeginDragOut(PointerEvent e);
}
