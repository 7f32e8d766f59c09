namespace Corvane;

/// <summary>Loads assets and scenes from bundles. Each asset has a guid, which is a plain name such as <c>cow</c>.</summary>
/// <remarks>
/// A provider does the work. If there is none yet, the methods that return something from a bundle install the default provider, which finds only the
/// bundles that came with the game. Without a provider, prefetching and unloading do nothing, and sizes are -1. Only for the main thread.
/// </remarks>
public static class Bundler
{
    static readonly Dictionary<string, Task<Scene>> SceneLoadingTasks = [];

    /// <summary>Ends the subscription to <see cref="App.Quitting"/> that the last <see cref="Install"/> made.</summary>
    static Action? s_stopWatchingQuit;

    /// <summary>Raised when a provider can't start, or when an asset or a manifest can't be loaded. Not raised for scenes.</summary>
    /// <remarks>
    /// The caller gets the exception, too. The event isn't raised if the default provider fails before it returns a task, for example because it can't open
    /// the asset's bundle.
    /// </remarks>
    public static event Action<Exception>? OnCriticalError;

    /// <summary>Whether providers log more details than a player's log needs.</summary>
    public static bool verboseLog { get; set; }

    /// <summary>The provider that does the work, or null.</summary>
    /// <remarks>The game replaces it with <see cref="Initialize"/>, which unloads all bundles first. Only tests set it directly.</remarks>
    public static BundlerProvider? activeProvider { get; set; }

    /// <summary>The active provider. If there is none yet, the getter installs the default provider and logs a warning.</summary>
    internal static BundlerProvider provider => activeProvider ?? InstallMissingProvider();

    /// <summary>Makes <see cref="App.Assets"/> search the bundles, too.</summary>
    public static void ServeAssetStore() => AssetStore.Finder ??= new BundlePacks();

    /// <summary>Starts another provider. All bundles of the previous provider are unloaded first.</summary>
    /// <param name="newProvider">The new provider. Null starts one for the game's own bundles, unless the active provider has started successfully.</param>
    public static Task Initialize(BundlerProvider? newProvider = null)
    {
        if (newProvider == null && activeProvider is { Initialized: true })
            return Task.CompletedTask;
        newProvider ??= GetDefaultProvider();
        Close();
        Install(newProvider);
        Log.Info($"Initializing Bundler using {newProvider.GetType().Name}");
        return ReportFault(newProvider.Initialize());
    }

    /// <inheritdoc cref="BundlerProvider.Load{T}"/>
    public static Task<T?> Load<T>(string guid, bool assetFromCache = true, LabeledLog? log = null) where T : Asset =>
        ReportFault(provider.Load<T>(guid, loadPreloaded: false, assetFromCache, log));

    /// <summary>Returns an asset if its bundle is open. Otherwise, returns null and starts to load the bundle, so that a later call can succeed.</summary>
    /// <remarks>
    /// The default provider opens the bundle immediately instead, because all its bundles are on the device. <see cref="BundlerProviderRegular"/> throws an
    /// exception while it is starting.
    /// </remarks>
    public static T? TryLoadPreloaded<T>(string guid, bool assetFromCache = true) where T : Asset
    {
        var load = ReportFault(provider.Load<T>(guid, loadPreloaded: true, assetFromCache, null));
        return load.IsCompleted ? load.GetAwaiter().GetResult() : null;
    }

    /// <summary>Loads several assets at the same time, and returns them in the order of their guids. See <see cref="BundlerProvider.Load{T}"/>.</summary>
    public static Task<T?[]> LoadAll<T>(IEnumerable<string> guids, bool loadPreloaded = false, bool assetFromCache = true) where T : Asset
    {
        var used = provider;
        return ReportFault(Task.WhenAll(guids.Select(guid => used.Load<T>(guid, loadPreloaded, assetFromCache, null)).ToArray()));
    }

    /// <summary>Loads a scene. With <see cref="SceneMode.Additive"/>, a scene that is already loaded or still loading isn't loaded again.</summary>
    public static Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log = null)
    {
        if (mode == SceneMode.Additive && SceneLoadingTasks.TryGetValue(guid, out var known))
        {
            bool isLoadingOrLoaded = !known.IsCompleted || SceneOf(known) is { IsLoaded: true };
            if (isLoadingOrLoaded)
                return known;
        }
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

    /// <summary>Opens the bundle of an asset, and downloads it first if it is missing. The asset itself isn't loaded.</summary>
    public static Task Prefetch(string guid, LabeledLog? log = null) => activeProvider?.Prefetch(guid, log) ?? Task.CompletedTask;

    /// <inheritdoc cref="BundlerProvider.UnloadBundles"/>
    public static int UnloadBundles(IEnumerable<string> guids) => activeProvider?.UnloadBundles(guids) ?? 0;

    /// <summary>Returns the size of all bundles that the assets need, in bytes. Returns 0 with the default provider, and -1 if the size isn't known.</summary>
    public static int GetTotalBytes(string[] guids) => activeProvider?.GetTotalBytes(guids) ?? -1;

    /// <summary>Returns how many bytes must be downloaded for the assets, or -1 if that isn't known yet.</summary>
    /// <param name="guids">The guids of the assets.</param>
    /// <param name="bundles">The number of bundles that must be downloaded.</param>
    public static int GetTotalBytesToLoad(string[] guids, out int bundles)
    {
        bundles = 0;
        return activeProvider?.GetTotalBytesToLoad(guids, out bundles) ?? -1;
    }

    /// <inheritdoc cref="BundlerProvider.GetLoadingBytesRemaining"/>
    public static int GetLoadingBytesRemaining(string[] guids) => activeProvider?.GetLoadingBytesRemaining(guids) ?? -1;

    public static BundlerLoadingProgressReport GetLoadingProgressReport() => activeProvider?.GetLoadingProgress() ?? default;

    /// <summary>Returns the progress of the last load of a scene, from 0 to 1.</summary>
    public static float GetSceneLoadingProgress(string guid) => BundlerUtils.SceneLoadingOperations.GetValueOrDefault(guid)?.Progress ?? 0;

    static BundlerProvider GetDefaultProvider() => new BundlerProviderFallback();

    /// <summary>Installs the default provider, for code that uses bundles before <see cref="Initialize"/>.</summary>
    static BundlerProvider InstallMissingProvider()
    {
        Log.Warning("Bundler was used before proper initialization");
        // The provider works without a call of its own Initialize, because it loads its list of assets on first use.
        Install(GetDefaultProvider());
        return activeProvider!;
    }

    /// <summary>Makes a provider the active one, until the app quits.</summary>
    static void Install(BundlerProvider newProvider)
    {
        activeProvider = newProvider;
        // Tests run several apps in one process. Each app must start without the bundles of the previous one.
        s_stopWatchingQuit?.Invoke();
        s_stopWatchingQuit = App.Quitting.Follow(Close);
    }

    /// <summary>Disposes the active provider, and unloads its scenes and bundles.</summary>
    static void Close()
    {
        activeProvider?.Dispose();
        foreach (var load in SceneLoadingTasks.Values)
            if (SceneOf(load) is { IsLoaded: true } scene)
                scene.UnloadAsync().Forget();
        SceneLoadingTasks.Clear();
        activeProvider = null;
        Bundle.UnloadAll();
        BundlerUtils.ForgetScenes();
    }

    /// <summary>Returns the scene that a task has loaded, or null if it is still loading or has failed.</summary>
    static Scene? SceneOf(Task<Scene> load) => load.IsCompletedSuccessfully ? load.Result : null;

    /// <summary>Raises <see cref="OnCriticalError"/> if a task fails, on the thread on which it fails. Returns the task.</summary>
    static T ReportFault<T>(T task) where T : Task
    {
        task.ContinueWith(static task => OnCriticalError?.Invoke(task.Exception!), CancellationToken.None,
            TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        return task;
    }
}
