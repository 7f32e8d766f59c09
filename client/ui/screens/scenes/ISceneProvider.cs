namespace Corvane.Gui;

/// <summary>Chooses the scene that contains a screen, for screens whose design changes.</summary>
public interface ISceneProvider
{
    /// <summary>Returns the scene to load for the screen.</summary>
    /// <param name="name">The name of the screen's default scene.</param>
    /// <returns>The scene, or null to use the default one.</returns>
    Task<AssetReferenceScene?> GetSceneRef(string name);
}
