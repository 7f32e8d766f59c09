using System.Reflection;

namespace Corvane.Gui;

/// <summary>Creates screens when they are first requested, and keeps them for later.</summary>
sealed class LoadedScreens
{
    readonly Dictionary<Type, UIScreen> _screens = [];

    /// <summary>The scenes that are being loaded, by their names. Further requests for the same scene wait for the same task.</summary>
    readonly Dictionary<string, Task<Scene>> _loading = [];

    public UIScreen? Find(Type type) => _screens.GetValueOrDefault(type).Alive();

    public async Task<UIScreen> Get(Type type)
    {
        if (Find(type) is { } existing)
            return existing;
        var scene = await GetScene(type);
        AddScreens(scene);
        return Find(type) ?? throw new InvalidOperationException($"Screen of type {type.FullName} not found in scene {scene.Name}");
    }

    /// <summary>Unloads a screen and all others in the same scene. Must run in the controller's queue, so that none of them opens in the meantime.</summary>
    /// <returns>False if the screen isn't loaded or one of them can't be unloaded now.</returns>
    public async Task<bool> TryUnload(Type type)
    {
        if (Find(type) is not { Object.Scene: { } scene })
            return false;
        var screens = scene.All<UIScreen>(inactive: true).ToArray();
        if (!Array.TrueForAll(screens, screen => screen.CanUnload))
            return false;
        Log.Info($"Unload scene: {scene.Name}");
        foreach (var screen in screens)
        {
            _screens.Remove(screen.GetType());
            screen.PrepareUnload();
        }
        await scene.UnloadAsync();
        // Only a scene that an ISceneProvider has chosen has another name. Its own bundle must be unloaded, too. The result is only a number of bytes.
        if (scene.Name != GetSceneName(type))
            _ = Bundler.UnloadBundles([scene.Name]);
        return true;
    }

    static string GetSceneName(Type type) => type.GetCustomAttribute<SceneNameAttribute>()?.name ?? type.Name;

    async Task<Scene> GetScene(Type type)
    {
        string name = GetSceneName(type);
        if (_loading.TryGetValue(name, out var running))
            return await running;
        var loading = LoadScene(type, name);
        _loading[name] = loading;
        using var end = new Finally(() => _loading.Remove(name));
        return await loading;
    }

    static async Task<Scene> LoadScene(Type type, string name)
    {
        var provider = type.GetCustomAttribute<SceneProviderAttribute>();
        var chosen = provider == null ? null : await provider.GetSceneRef(name);
        if (chosen is { guid.Length: > 0 })
            name = chosen.guid;
        if (App.Scenes.Find(name) is { } loaded)
            return loaded;
        Log.Info($"Load screen: {name}");
        return await App.Scenes.LoadAsync(name);
    }

    /// <summary>Adds all screens of a scene, and hides them until they are opened. Leaves out those that another caller has added, and maybe opened.</summary>
    void AddScreens(Scene scene)
    {
        foreach (var screen in scene.All<UIScreen>(inactive: true).ToArray().Except(_screens.Values))
        {
            _screens[screen.GetType()] = screen;
            screen.HideAllParts();
        }
    }
}
