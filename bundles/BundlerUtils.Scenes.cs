namespace Corvane;

// Loads scenes from bundles, and keeps track of them until the provider is replaced.
public static partial class BundlerUtils
{
    static readonly List<Bundle> SceneBundles = [];
    static readonly Dictionary<string, SceneLoad> SceneLoads = [];

    /// <summary>The bundles that contain scenes and were loaded or prefetched since the provider was installed.</summary>
    public static IReadOnlyList<Bundle> AllSceneBundles => SceneBundles;

    /// <summary>The last load of each scene. The keys are the guids of the scenes.</summary>
    public static IReadOnlyDictionary<string, SceneLoad> SceneLoadingOperations => SceneLoads;

    /// <summary>Adds a bundle to <see cref="AllSceneBundles"/>, where it stays until the provider is replaced.</summary>
    public static void AddSceneBundle(Bundle bundle)
    {
        if (bundle.ScenePaths.Count == 0)
            throw new InvalidOperationException($"Bundle {bundle.Name} is not a scene bundle");
        if (!SceneBundles.Contains(bundle))
            SceneBundles.Add(bundle);
    }

    /// <summary>Loads the first scene of a bundle. <paramref name="guid"/> is only the key under which the load is tracked.</summary>
    public static async Task<Scene> LoadScene(BundlerProvider provider, Bundle bundle, SceneMode mode, string guid, LabeledLog? log)
    {
        if (provider != Bundler.activeProvider)
        {
            // The provider was replaced while the bundle was loading, so the bundle is no longer needed.
            bundle.Unload();
            throw new InvalidOperationException($"The provider {provider.GetType().Name} was replaced before the scene {guid} was loaded.");
        }
        AddSceneBundle(bundle);
        using (log?.LogLabel("LoadScene", $"bundle: {bundle.Name}"))
        {
            Scene[] before = [.. App.Scenes.Loaded];
            var load = SceneLoads[guid] = new();
            var scene = await App.Scenes.LoadAsync(bundle.ScenePaths[0], load);
            if (mode == SceneMode.Single)
                await Task.WhenAll(before.Where(other => other.IsLoaded).Select(other => other.UnloadAsync()));
            return scene;
        }
    }

    /// <summary>Forgets all bundles with scenes and all loads. <see cref="Bundler"/> calls this when it replaces the provider.</summary>
    internal static void ForgetScenes()
    {
        SceneBundles.Clear();
        SceneLoads.Clear();
    }
}
