using System.Reflection;

namespace Corvane.Gui;

/// <summary>Builds screens when they are first asked for, and keeps them for the next time.</summary>
sealed class LoadedScreens
{
    readonly Dictionary<Type, UIScreen> _screens = [];

    /// <summary>Null if it isn't loaded, or no longer.</summary>
    public UIScreen? Find(Type type) => _screens.GetValueOrDefault(type).Alive();

    public async Task<UIScreen> Get(Type type)
    {
        if (Find(type) is { } loaded)
            return loaded;
        var scene = await GetScene(type);
        // All screens of the scene are there now, and wait out of sight for their turn.
        foreach (var screen in scene.All<UIScreen>(inactive: true).ToArray())
        {
            _screens[screen.GetType()] = screen;
            screen.HideAllParts();
        }
        return Find(type) ?? throw new InvalidOperationException($"Screen of type {type.FullName} not found in scene {scene.Name}");
    }

    static string GetSceneName(Type type) => type.GetCustomAttribute<SceneNameAttribute>()?.name ?? type.Name;

    static async Task<Scene> GetScene(Type type)
    {
        string name = GetSceneName(type);
        if (App.Scenes.Find(name) is { } loaded)
            return loaded;
        Log.Info($"Load built-in screen: {name}");
        return await App.Scenes.LoadAsync(name);
    }
}
