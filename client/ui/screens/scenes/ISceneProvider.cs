namespace Corvane.Gui;

/// <summary>Chooses the design of a screen that has several, such as one for each season. Each design is a separate scene.</summary>
public interface ISceneProvider
{
    /// <summary>Returns the scene to load for the screen, or null for its usual scene.</summary>
    /// <param name="name">The name of the usual scene. Normally, this is the name of the screen's class.</param>
    Task<AssetReferenceScene?> GetSceneRef(string name);
}
