namespace Engine;

/// <summary>The kinds of pointer events. The object under the pointer receives an event if it has a component for that kind, otherwise its nearest ancestor with such a component.</summary>
/// <remarks>All components of the receiving object that implement the interface are called. <see cref="Up"/> goes to the object that was pressed,
/// even if the pointer is somewhere else by then.</remarks>
[Flags]
public enum PointerKind
{
    Up = 1, Down = 2, Click = 4, Enter = 8, Exit = 16, DragBegin = 32, DragEnd = 64, Drag = 128, Scroll = 256,
}
