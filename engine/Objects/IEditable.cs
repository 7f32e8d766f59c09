namespace Engine;

/// <summary>Implemented by a component that also works while its scene is edited; see <see cref="Scene.IsPlaying"/>.</summary>
public interface IEditable
{
    /// <summary>Every frame of a scene that is edited.</summary>
    void EditorUpdate() { }

    /// <summary>Somebody has changed a value of it by hand: puts right what is wrong, and makes anew what follows from it.</summary>
    void DoValidate() { }
}
