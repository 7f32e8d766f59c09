using System.Reflection;

namespace Corvane.Gui;

/// <summary>Builds screens when they are first asked for, and keeps them for the next time.</summary>
sealed class LoadedScreens
{
    readonly Dictionary<Type, UIScreen> _screens = [];

    /// <summary>Whoever asks for a scene that is on its way waits for the same one.</summary>
    readonly Dictionary<string, Task<Scene>> _loading = [];

    /// <summary>Null if it isn't loaded, or no longer.</summary>
    public UIScreen? Find(Type type) => _screens.GetValueOrDefault(type).Alive();

    public async Task<UIScreen> Get(Type type)
    {
        if (Find(type) is { } loaded)
            return loaded;
        var scene = await GetScene(type);
        // All screens of the scene are there now, and wait out of sight for their turn.
        foreach (var screen in scene.All<UIScreen>(inactive: true).ToArray())
            if (_screens.GetValueOrDefault(screen.GetType()) != screen)
            {
                _screens[screen.GetType()] = screen;
                screen.HideAllParts();
            }
        return Find(type) ?? throw new InvalidOperationException($"Screen of type {type.FullName} not found in scene {scene.Name}");
    }

    /// <summary>Gives the screen up, with all others of its scene, unless one of them is in use.</summary>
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
            screen.ReleaseResources();
            EventManager.Instance.Dispatch(new ScreenController.ScreenUnload(screen));
        }
        await scene.UnloadAsync();
        // One that was chosen for the screen lies in a bundle of its own.
        if (scene.Name != GetSceneName(type))
            _ = Bundler.UnloadBundles([scene.Name]);
        return true;
    }

    static string GetSceneName(Type type) => type.GetCustomAttribute<SceneNameAttribute>()?.name ?? type.Name;

    async Task<Scene> GetScene(Type type)
    {
        string name = GetSceneName(type);
        if (!_loading.TryGetValue(name, out var loading))
            _loading[name] = loading = LoadScene(type, name);
        try
        {
            return await loading;
        }
        finally
        {
            _loading.Remove(name);
        }
    }

    static async Task<Scene> LoadScene(Type type, string name)
    {
        if (type.GetCustomAttribute<SceneProviderAttribute>() is { } provider && await provider.GetSceneRef(name) is { guid.Length: > 0 } chosen)
            name = chosen.guid;
        if (App.Scenes.Find(name) is { } loaded)
            return loaded;
        Log.Info($"Load screen: {name}");
        return await App.Scenes.LoadAsync(name);
    }
}
