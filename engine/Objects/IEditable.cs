namespace Engine;

/// <summary>Implemented by components that also work while their scene is being edited; see <see cref="Scene.IsPlaying"/>.</summary>
public interface IEditable
{
    /// <summary>Called in every frame while the component's scene is being edited.</summary>
    void EditorUpdate() { }
}
