namespace Corvane;

/// <summary>Keeps the load of each asset, so that further requests for the asset share it.</summary>
/// <remarks>Like in <see cref="BundleTasks"/>, a load stays here until its bundle is unloaded, even if it has failed.</remarks>
sealed class AssetTasks
{
    /// <summary>The tasks that load the assets, by their guids.</summary>
    readonly Dictionary<string, Task<Asset?>> _assetLoadingTasks = [];

    /// <summary>Loads an asset from its bundle, or waits for an earlier load of the same asset.</summary>
    /// <returns>The asset, or null if the bundle contains no asset of this type with this guid.</returns>
    public async Task<T?> Load<T>(Bundle bundle, string guid) where T : Asset
    {
        if (!_assetLoadingTasks.TryGetValue(guid, out var shared))
            _assetLoadingTasks[guid] = shared = LoadAsset<T>(bundle, guid);
        var known = await shared;
        if (known is T asset)
            return asset;
        // The shared load may have been for an asset of another type with the same guid. For example, "cow" is a picture, a model and a sound.
        // The bundle itself keeps what it has loaded, so further requests for this type don't load the asset again.
        var fresh = await bundle.LoadAssetAsync<T>(guid);
        // The bundle contains the guid, but not for this type.
        if (fresh == null && known != null)
            Log.Error($"Asset cache miss {known.GetType().Name} != {typeof(T).Name}");
        return fresh;
    }

    /// <summary>Forgets the loads of all assets in a bundle, so that they can be loaded again.</summary>
    public void Remove(BundlerAssetList.Entry bundle)
    {
        foreach (string guid in bundle.guids)
            _assetLoadingTasks.Remove(guid);
    }

    public void Clear() => _assetLoadingTasks.Clear();

    static async Task<Asset?> LoadAsset<T>(Bundle bundle, string guid) where T : Asset => await bundle.LoadAssetAsync<T>(guid);
}
