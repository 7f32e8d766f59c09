namespace Corvane;

/// <summary>An open bundle. Its assets can be found by their guids, also through <see cref="App.Assets"/>. Each asset is loaded when first requested.</summary>
public sealed class Bundle
{
    /// <summary>The formats that only bundles use. Bundles can come from unsafe sources, so manifests can only name data classes of this assembly.</summary>
    static readonly AssetFormat[] Formats = [new DataFormat(ManifestFile.Ending, [typeof(Bundle).Assembly]), new ConfigFormat()];

    static readonly List<Bundle> All = [];

    readonly BundleFile _file;

    Bundle(string path, BundleFile file)
    {
        Name = Path.GetFileNameWithoutExtension(path);
        _file = file;
        Pack = App.Assets.Mount(file, Formats);
        ScenePaths = [.. file.Names
            .Where(name => name.EndsWith(AssetStore.SceneEnding, StringComparison.Ordinal))
            .Select(name => name[..^AssetStore.SceneEnding.Length])];
        All.Add(this);
    }

    public string Name { get; }

    /// <summary>The paths of the scenes in the bundle, without their extension.</summary>
    public IReadOnlyList<string> ScenePaths { get; }

    public AssetPack Pack { get; }

    /// <summary>Opens a bundle. Returns null if the file is missing or damaged; the log then gives the reason.</summary>
    /// <exception cref="FileInUseException">Another program has locked the file, which may be undamaged.</exception>
    public static Bundle? Load(string path) => TryOpen(path) is { } file ? new Bundle(path, file) : null;

    /// <inheritdoc cref="Load(string)"/>
    public static async Task<Bundle?> LoadAsync(string path) => await Task.Run(() => TryOpen(path)) is { } file ? new Bundle(path, file) : null;

    /// <summary>Unloads all bundles of the running app.</summary>
    public static void UnloadAll()
    {
        while (All.Count > 0)
            All[^1].Unload();
    }

    /// <summary>Returns an asset, or null if the bundle doesn't contain it. Blocks the thread while the asset is loaded.</summary>
    public T? LoadAsset<T>(string guid) where T : Asset => Pack.LoadNow<T>(guid);

    /// <summary>Returns an asset, or null if the bundle doesn't contain it. The first call for an asset loads it.</summary>
    public Task<T?> LoadAssetAsync<T>(string guid) where T : Asset =>
        Pack.Find<T>(guid) is { } loaded ? Task.FromResult<T?>(loaded) : Pack.TryLoadAsync<T>(guid);

    /// <summary>Closes the bundle and disposes all assets that were loaded from it.</summary>
    public void Unload()
    {
        All.Remove(this);
        Pack.Dispose();
        _file.Dispose();
    }

    static BundleFile? TryOpen(string path)
    {
        try
        {
            return new BundleFile(path);
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException and not FileInUseException)
        {
            Log.Warning($"The bundle {Path.GetFileName(path)} can't be opened: {exception.Message}");
            return null;
        }
    }
}
