namespace Engine;

/// <summary>Stands between the pointers and everything that they could meet: for lessons in which only certain things answer.</summary>
public interface IPointerGate
{
    /// <summary>What a pointer meets of all that lies under it, front to back. Null: it meets nothing, and what is selected stays so.</summary>
    SceneObject? Choose(List<SceneObject> under);

    /// <summary>Asked before somebody gets an event. Whoever got the beginning of a drag gets its end in any case.</summary>
    bool Allows(PointerKind kind, PointerEvent e, SceneObject taker);
}
