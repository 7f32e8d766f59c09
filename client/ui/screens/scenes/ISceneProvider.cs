namespace Corvane.Gui;

/// <summary>Chooses the design of a screen that has several, such as one for each season. Each design is a separate scene.</summary>
public interface ISceneProvider
{
    /// <summary>Returns the scene to load for the screen.</summary>
    Task<AssetReferenceScene?> GetSceneRef(string name);
}
