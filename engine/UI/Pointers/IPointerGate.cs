namespace Engine;

/// <summary>Decides which objects pointers can reach. Used by tutorials in which only certain objects react.</summary>
public interface IPointerGate
{
    /// <summary>Chooses which of the objects under a pointer is hit. If the result is null, none is hit, and the selection stays the same.</summary>
    /// <param name="under">The objects under the pointer, the front one first.</param>
    SceneObject? Choose(List<SceneObject> under);

    /// <summary>Returns whether an object may receive an event. Not called for the end of a drag, because objects that have received its beginning must also receive its end.</summary>
    bool Allows(PointerKind kind, PointerEvent e, SceneObject receiver);
}
