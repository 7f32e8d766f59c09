namespace Engine;

/// <summary>The base class of assets from which any number of objects can be built: <see cref="Model"/> and <see cref="TemplateEntry"/>.</summary>
public abstract class ObjectTemplate : Asset
{
    /// <summary>Builds a new object with all its assets loaded. The object isn't in a scene yet; the caller adds it to one.</summary>
    public abstract Task<SceneObject> BuildAsync();
}
