namespace Engine;

/// <summary>Decides which objects pointers can reach. Used by tutorials in which only certain objects react.</summary>
public interface IPointerGate
{
    /// <summary>Returns which object under a pointer is hit, or null for none. With null, a press doesn't change <see cref="Pointers.Selected"/>.</summary>
    /// <param name="under">The objects under the pointer, the front one first.</param>
    SceneObject? Choose(List<SceneObject> under);

    /// <summary>Returns whether an object may receive an event. Not called for the end of a drag, which is always allowed.</summary>
    bool Allows(PointerKind kind, PointerEvent e, SceneObject receiver);
}
