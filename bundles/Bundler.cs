namespace Corvane;

/// <summary>The door to all assets that aren't part of the program: they lie in bundles, and each is called by its guid.</summary>
public static class Bundler
{
    static readonly Dictionary<string, Task<Scene>> SceneLoadingTasks = [];

    /// <summary>Undoes the last <see cref="Install"/>'s subscription.</summary>
    static Action? s_undo;

    /// <summary>Whatever fails here is told, beside to those who wait for it.</summary>
    public static event Action<Exception>? OnCriticalError;

    /// <summary>The providers tell the log more than players need.</summary>
    public static bool verboseLog { get; set; }

    public static BundlerProvider? activeProvider { get; set; }

    /// <summary>The active one. Without any, the bundles that came with the game have to do.</summary>
    internal static BundlerProvider provider
    {
        get
        {
            if (activeProvider == null)
            {
                Log.Warning("Bundler was used before proper initialization");
                Install(GetDefaultProvider());
            }
            return activeProvider!;
        }
    }

    /// <summary>From now on, <see cref="App.Assets"/> also finds what lies in bundles.</summary>
    public static void ServeAssetStore() => AssetStore.Finder ??= new BundlePacks();

    /// <summary>Gives up the bundles of the provider before, and installs another one.</summary>
    /// <param name="provider">None keeps the active one. If there is none, or its start failed, the bundles that came with the game are used.</param>
    public static Task Initialize(BundlerProvider? provider = null)
    {
        if (provider == null && activeProvider is { Initialized: true })
            return Task.CompletedTask;
        provider ??= GetDefaultProvider();
        Close();
        Install(provider);
        Log.Info($"Initializing Bundler using {provider.GetType().Name}");
        return ReportFault(provider.Initialize());
    }

    public static Task<T?> Load<T>(string guid, bool assetFromCache = true, LabeledLog? log = null) where T : Asset =>
        ReportFault(provider.Load<T>(guid, loadPreloaded: false, assetFromCache, log));

    /// <summary>Null while the asset's bundle isn't loaded.</summary>
    public static T? TryLoadPreloaded<T>(string guid, bool assetFromCache = true) where T : Asset
    {
        var load = ReportFault(provider.Load<T>(guid, loadPreloaded: true, assetFromCache, null));
        return load.IsCompleted ? load.GetAwaiter().GetResult() : null;
    }

    public static Task<T?[]> LoadAll<T>(IEnumerable<string> guids, bool loadPreloaded = false, bool assetFromCache = true) where T : Asset
    {
        var used = provider;
        return ReportFault(Task.WhenAll(guids.Select(guid => used.Load<T>(guid, loadPreloaded, assetFromCache, null)).ToArray()));
    }

    /// <summary>Whoever wants a scene beside others that is there already, or on its way, gets the same one.</summary>
    public static Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log = null)
    {
        if (mode == SceneMode.Additive && SceneLoadingTasks.TryGetValue(guid, out var known) && (!known.IsCompleted || SceneOf(known) is { IsLoaded: true }))
            return known;
        return SceneLoadingTasks[guid] = provider.LoadScene(guid, mode, log);
    }

    public static T? GetManifest<T>(string name) where T : AssetManifest
    {
        try
        {
            return provider.GetManifest<T>(name);
        }
        catch (Exception exception)
        {
            OnCriticalError?.Invoke(exception);
            throw;
        }
    }

    /// <summary>Brings the asset's bundle to the device, without loading the asset.</summary>
    public static Task Prefetch(string guid, LabeledLog? log = null) => activeProvider?.Prefetch(guid, log) ?? Task.CompletedTask;

    /// <inheritdoc cref="BundlerProvider.UnloadBundles"/>
    public static int UnloadBundles(IEnumerable<string> guids) => activeProvider?.UnloadBundles(guids) ?? 0;

    /// <summary>The size of all bundles that these assets need; -1 without a provider.</summary>
    public static int GetTotalBytes(string[] guids) => activeProvider?.GetTotalBytes(guids) ?? -1;

    /// <summary>The size of those that would have to be downloaded; -1 without a provider.</summary>
    public static int GetTotalBytesToLoad(string[] guids, out int bundles)
    {
        bundles = 0;
        return activeProvider?.GetTotalBytesToLoad(guids, out bundles) ?? -1;
    }

    /// <inheritdoc cref="BundlerProvider.GetLoadingBytesRemaining"/>
    public static int GetLoadingBytesRemaining(string[] guids) => activeProvider?.GetLoadingBytesRemaining(guids) ?? -1;

    public static BundlerLoadingProgressReport GetLoadingProgressReport() => activeProvider?.GetLoadingProgress() ?? default;

    /// <summary>From 0 to 1, for the last load of the scene.</summary>
    public static float GetSceneLoadingProgress(string guid) => BundlerUtils.SceneLoadingOperations.GetValueOrDefault(guid)?.Progress ?? 0;

    static BundlerProvider GetDefaultProvider() => new BundlerProviderFallback();

    static void Install(BundlerProvider provider)
    {
        activeProvider = provider;
        // The next app of a test process starts without bundles.
        s_undo?.Invoke();
        s_undo = App.Quitting.Follow(Close);
    }

    static void Close()
    {
        activeProvider?.Dispose();
        foreach (var load in SceneLoadingTasks.Values)
            if (SceneOf(load) is { IsLoaded: true } scene)
                scene.UnloadAsync().Forget();
        SceneLoadingTasks.Clear();
        activeProvider = null;
        Bundle.UnloadAll();
        BundlerUtils.AllSceneBundles.Clear();
        BundlerUtils.SceneLoadingOperations.Clear();
    }

    static Scene? SceneOf(Task<Scene> load) => load.IsCompletedSuccessfully ? load.Result : null;

    /// <summary>Tells of the failure on the thread on which it happens.</summary>
    static T ReportFault<T>(T task) where T : Task
    {
        task.ContinueWith(static task => OnCriticalError?.Invoke(task.Exception!), CancellationToken.None,
            TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        return task;
    }
}
