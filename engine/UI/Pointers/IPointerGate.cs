namespace Engine;

/// <summary>Decides which objects pointers can reach. Used by tutorials in which only certain objects react.</summary>
public interface IPointerGate
{
    /// <summary>Chooses the object that a pointer hits from all objects under it, the front one first. With null, the pointer hits nothing, and the selection stays the same.</summary>
    SceneObject? Choose(List<SceneObject> under);

    /// <summary>Returns whether an object may receive an event. Not called for the end of a drag, which always follows its beginning.</summary>
    bool Allows(PointerKind kind, PointerEvent e, SceneObject receiver);
}
