namespace Engine;

/// <summary>What happened to a pointer. From the object under the pointer upwards, the first one with components that take this kind gets it, in all of them.</summary>
/// <remarks><see cref="Up"/> goes to whoever was pressed, wherever the pointer is by then. Controls take pointers through the same interfaces as game code.</remarks>
[Flags]
public enum PointerKind
{
    Up = 1, Down = 2, Click = 4, Enter = 8, Exit = 16, DragBegin = 32, DragEnd = 64, Drag = 128, Scroll = 256,
}
