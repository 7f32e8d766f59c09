namespace Corvane;

/// <summary>Builds new objects from the templates to which references point, and adds them to the game.</summary>
public static class TemplateInstantiation
{
    /// <summary>The scene to which objects without a parent are added. Loading a template takes time, so the scene must be chosen before it.</summary>
    static Scene DefaultScene => App.Scenes.Loaded.Count > 0 ? App.Scenes.Loaded[0] : App.Scenes.Persistent;

    /// <summary>Builds a new object from a template and adds it to the game.</summary>
    /// <param name="reference">The reference to the template.</param>
    /// <param name="container">The parent of the new object. With null, the object is added to the oldest scene.</param>
    /// <param name="instantinateInWorldSpace">Whether the template's own position is a world position. Otherwise, it is relative to the parent.</param>
    /// <param name="log">Logs how long loading takes, unless null.</param>
    /// <returns>The object. Null if the asset isn't a template (a missing asset throws), or if the parent or scene was destroyed in the meantime.</returns>
    /// <exception cref="NullReferenceException">The reference is empty.</exception>
    public static async Task<SceneObject?> InstantiateAsync(
        this AssetReferenceGameObject reference, SceneObject? container = null, bool instantinateInWorldSpace = false, LabeledLog? log = null)
    {
        var scene = DefaultScene;
        var built = await Build(reference, log);
        return built == null ? null : Add(built, container, scene, keepWorldTransform: instantinateInWorldSpace);
    }

    /// <summary>Builds a new object from a template and adds it at a position in the world.</summary>
    /// <inheritdoc cref="InstantiateAsync(AssetReferenceGameObject, SceneObject?, bool, LabeledLog?)"/>
    public static async Task<SceneObject?> InstantiateAsync(
        this AssetReferenceGameObject reference, Vector3 position, Quaternion rotation, SceneObject? container = null, LabeledLog? log = null)
    {
        var scene = DefaultScene;
        var built = await Build(reference, log);
        if (built == null)
            return null;
        built.Position = position;
        built.Rotation = rotation;
        return Add(built, container, scene, keepWorldTransform: true);
    }

    /// <summary>Builds an object that isn't part of the game yet. Returns null if the asset isn't a template.</summary>
    static async Task<SceneObject?> Build(AssetReferenceGameObject reference, LabeledLog? log)
    {
        reference.ThrowIfEmpty();
        using var timing = log?.LogLabel("Load");
        var template = await reference.Load(log);
        return template == null ? null : await template.BuildAsync();
    }

    /// <summary>Adds an object to its parent or, without one, to a scene. If that no longer exists, destroys the object and returns null.</summary>
    static SceneObject? Add(SceneObject built, SceneObject? container, Scene scene, bool keepWorldTransform)
    {
        bool canAdd = container != null ? !container.IsDestroyed : scene.IsLoaded;
        if (!canAdd)
        {
            built.Destroy();
            return null;
        }
        return container != null ? container.AddChild(built, keepWorldTransform) : scene.Add(built);
    }
}
