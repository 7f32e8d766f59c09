namespace Engine;

/// <summary>The kinds of pointer events. Each has an interface for the components that handle it, such as <see cref="IPointerClick"/>.</summary>
/// <remarks>
/// The object under the pointer receives an event if it has such a component, otherwise its nearest ancestor with one. All such components
/// of that object are called. After a press, <see cref="Up"/> and the events of a drag go to the pressed object, even if the pointer has
/// left it.
/// </remarks>
[Flags]
public enum PointerKind
{
    Up = 1, Down = 2, Click = 4, Enter = 8, Exit = 16, DragBegin = 32, DragEnd = 64, Drag = 128, Scroll = 256,
}
