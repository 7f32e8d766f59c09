namespace Engine;

/// <summary>All scenes of the app. Several can be loaded at the same time.</summary>
public sealed class SceneList
{
    readonly ItemList<Scene> _loaded = new();

    /// <summary>Loaded scenes in loading order, without <see cref="Persistent"/>.</summary>
    public LiveList<Scene> Loaded => new(_loaded);

    /// <summary>Never unloaded: for services that are components.</summary>
    public Scene Persistent { get; } = new("Persistent");

    /// <summary>The first loaded scene of that name.</summary>
    public Scene? Find(string name)
    {
        foreach (var scene in Loaded)
            if (scene.Name == name)
                return scene;
        return null;
    }

    /// <param name="name">Others may have the same.</param>
    /// <param name="isPlaying">False opens it for editing; see <see cref="Scene.IsPlaying"/>.</param>
    public Scene Create(string name, bool isPlaying = true)
    {
        var scene = new Scene(name, isPlaying);
        _loaded.Add(scene);
        return scene;
    }

    /// <summary>Runs the template of that name in a new scene beside the others. Awaiting code resumes after the creation hooks and before the scene is first drawn, so it can still hide things.</summary>
    /// <param name="name">Of the template, and then of the scene.</param>
    /// <param name="progress">Told how far it has come.</param>
    /// <param name="isPlaying">As in <see cref="Create"/>.</param>
    public async Task<Scene> LoadAsync(string name, IProgress<float>? progress = null, bool isPlaying = true)
    {
        SceneObject root;
        using (progress == null ? null : App.Assets.Watch(progress))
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
