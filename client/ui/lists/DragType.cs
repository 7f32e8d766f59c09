namespace Corvane.Gui;

/// <summary>What the player does with the current press on a list.</summary>
public enum DragType
{
    /// <summary>The pointer has hardly moved yet. If it is released now, the gesture is a tap.</summary>
    NoDrag,
    Scroll,
    DragItem,

    /// <summary>The list ignores the rest of the gesture.</summary>
    Stopped,
}
