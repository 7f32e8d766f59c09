namespace Corvane.Gui;

/// <summary>Takes over a drag that began on it and leaves its list.</summary>
public interface IDragOutHandler
{
    void OnBeginDragOut(PointerEvent e);
}
