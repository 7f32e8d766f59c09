namespace Corvane;

/// <summary>An open bundle. Its assets are called by their guids, here and in <see cref="App.Assets"/>, and each is read when it is first asked for.</summary>
public sealed class Bundle
{
    /// <summary>Bundles may come from anywhere, so they can't name other classes than these.</summary>
    static readonly AssetFormat[] Formats = [new DataFormat(ManifestFile.Ending, [typeof(Bundle).Assembly]), new ConfigFormat()];

    static readonly List<Bundle> All = [];

    readonly BundleFile _file;

    Bundle(string path, BundleFile file)
    {
        Name = Path.GetFileNameWithoutExtension(path);
        _file = file;
        Pack = App.Assets.Mount(file, Formats);
        ScenePaths = [.. file.Names.Where(name => name.EndsWith(AssetStore.SceneEnding, StringComparison.Ordinal)).Select(name => name[..^AssetStore.SceneEnding.Length])];
        All.Add(this);
    }

    public string Name { get; }

    /// <summary>The scenes that can be loaded from it.</summary>
    public IReadOnlyList<string> ScenePaths { get; }

    public AssetPack Pack { get; }

    /// <summary>Null when the file isn't there or is no bundle; the log tells why.</summary>
    public static Bundle? Load(string path) => TryOpen(path) is { } file ? new Bundle(path, file) : null;

    /// <inheritdoc cref="Load(string)"/>
    public static async Task<Bundle?> LoadAsync(string path) => await Task.Run(() => TryOpen(path)) is { } file ? new Bundle(path, file) : null;

    /// <summary>Unloads all bundles of the running app.</summary>
    public static void UnloadAll()
    {
        while (All.Count > 0)
            All[^1].Unload();
    }

    /// <summary>Reads on this thread what isn't loaded yet. Null when the bundle has no such asset.</summary>
    public T? LoadAsset<T>(string guid) where T : Asset => Pack.LoadNow<T>(guid);

    /// <inheritdoc cref="LoadAsset{T}(string)"/>
    public Task<T?> LoadAssetAsync<T>(string guid) where T : Asset => Pack.Find<T>(guid) is { } loaded ? Task.FromResult<T?>(loaded) : Pack.TryLoadAsync<T>(guid);

    /// <summary>Disposes everything that was loaded from it, too.</summary>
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
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Warning($"The bundle {Path.GetFileName(path)} can't be opened: {exception.Message}");
            return null;
        }
    }
}
