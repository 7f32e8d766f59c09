namespace Corvane.Gui;

/// <summary>What the player does with the current press on a list.</summary>
public enum DragType
{
    /// <summary>The pointer has hardly moved yet. If it is released now, the gesture is a tap.</summary>
    NoDrag,
    Scroll,
    DragItem,

    /// <summary>There is no press, or the list ignores the rest of it.</summary>
    Stopped,
}
