namespace Engine;

/// <summary>The scenes of the app. Several can be loaded at the same time.</summary>
public sealed class SceneList
{
    readonly ItemList<Scene> _loaded = new();

    /// <summary>The loaded scenes in the order in which they were created, without <see cref="Persistent"/>.</summary>
    public LiveList<Scene> Loaded => new(_loaded);

    /// <summary>A scene that exists as long as the app, for components that must never be unloaded.</summary>
    public Scene Persistent { get; } = new("Persistent");

    /// <summary>Returns the first loaded scene with this name, or null.</summary>
    public Scene? Find(string name)
    {
        foreach (var scene in Loaded)
            if (scene.Name == name)
                return scene;
        return null;
    }

    /// <summary>Creates an empty scene.</summary>
    /// <param name="name">The name of the scene. Several scenes can have the same name.</param>
    /// <param name="isPlaying">False if the scene is only edited; see <see cref="Scene.IsPlaying"/>.</param>
    public Scene Create(string name, bool isPlaying = true)
    {
        var scene = new Scene(name, isPlaying);
        _loaded.Add(scene);
        return scene;
    }

    /// <summary>Creates a new scene from a template. Code that awaits this continues before the scene is first drawn, so it can still hide objects.</summary>
    /// <param name="name">The name of the template, which the scene gets, too.</param>
    /// <param name="progress">Receives the progress of loading, from 0 to 1.</param>
    /// <param name="isPlaying">False if the scene is only edited; see <see cref="Scene.IsPlaying"/>.</param>
    public async Task<Scene> LoadAsync(string name, IProgress<float>? progress = null, bool isPlaying = true)
    {
        SceneObject root;
        using (progress == null ? null : App.Assets.Loads.Watch(progress))
            root = await App.Assets.BuildAsync(name);
        var scene = Create(name, isPlaying);
        scene.Add(root);
        progress?.Report(1);
        return scene;
    }

    internal void Remove(Scene scene)
    {
        int index = _loaded.IndexOf(scene);
        if (index >= 0)
            _loaded.RemoveAt(index);
    }

    internal void DestroyAll()
    {
        while (_loaded.Count > 0)
            _loaded[_loaded.Count - 1].Destroy();
        Persistent.Destroy();
    }
}
