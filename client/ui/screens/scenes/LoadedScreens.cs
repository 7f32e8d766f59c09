using System.Reflection;

namespace Corvane.Gui;

/// <summary>Creates screens when they are first requested, and keeps them for later.</summary>
sealed class LoadedScreens
{
    readonly Dictionary<Type, UIScreen> _screens = [];

    /// <summary>The scenes that are being loaded. Further requests for the same scene wait for the same task.</summary>
    readonly Dictionary<string, Task<Scene>> _loading = [];

    public UIScreen? Find(Type type) => _screens.GetValueOrDefault(type).Alive();

    public async Task<UIScreen> Get(Type type)
    {
        if (Find(type) is { } loaded)
            return loaded;
        var scene = await GetScene(type);
        // The scene can contain other screens, too. Keep all of them, and hide them until they are opened.
        foreach (var screen in scene.All<UIScreen>(inactive: true).ToArray())
            if (_screens.GetValueOrDefault(screen.GetType()) != screen)
            {
                _screens[screen.GetType()] = screen;
                screen.HideAllParts();
            }
        return Find(type) ?? throw new InvalidOperationException($"Screen of type {type.FullName} not found in scene {scene.Name}");
    }

    /// <summary>Unloads a screen and all others in the same scene. Returns false if the screen isn't loaded or one of them can't be unloaded now.</summary>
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
        // A scene that an ISceneProvider has chosen has its own bundle, which must be unloaded, too.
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
        using var end = new Finally(() => _loading.Remove(name));
        return await loading;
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
