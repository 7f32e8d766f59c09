namespace Corvane.Gui;

/// <summary>Chooses the scene that holds a screen, for screens which look different from time to time.</summary>
public interface ISceneProvider
{
    /// <param name="name">The screen's own scene.</param>
    /// <returns>Null for that one.</returns>
    Task<AssetReferenceScene?> GetSceneRef(string name);
}
