namespace Engine;

/// <summary>Implemented by a component that also works while its scene is edited; see <see cref="Scene.IsPlaying"/>.</summary>
public interface IEditable
{
    /// <summary>Every frame of a scene that is edited.</summary>
    void EditorUpdate() { }
}
