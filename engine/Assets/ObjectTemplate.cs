namespace Engine;

/// <summary>What objects are made from, as often as wanted: a model, or an entry that names a builder in code.</summary>
public abstract class ObjectTemplate : Asset
{
    /// <summary>Gives a new tree loose, with all it needs loaded. Place it, set it up, then add it.</summary>
    public abstract Task<SceneObject> BuildAsync();
}
