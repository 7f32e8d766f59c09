namespace Corvane;

/// <summary>Loads all assets that something will show, and then has them at hand.</summary>
public sealed class AssetCollectionCache
{
    readonly Dictionary<AssetReference, Asset?> _cache;

    AssetCollectionCache(Dictionary<AssetReference, Asset?> cache) => _cache = cache;

    /// <summary>Fails when one of them can't be loaded.</summary>
    /// <param name="references">Those that name nothing are left out.</param>
    public static async Task<AssetCollectionCache> Load(IEnumerable<AssetReference?> references)
    {
        // One picture may be used twice.
        AssetReference[] wanted = [.. references.OfType<AssetReference>().Where(reference => reference.guid != "").Distinct()];
        var assets = await Task.WhenAll(wanted.Select(reference => reference.LoadObject()));
        return new(wanted.Zip(assets).ToDictionary());
    }

    /// <summary>Null for what isn't in here.</summary>
    public Asset? this[AssetReference reference] => _cache.GetValueOrDefault(reference);

    /// <exception cref="InvalidCastException">The asset is of another kind.</exception>
    public T? Get<T>(AssetReference reference) where T : Asset => (T?)this[reference];

    /// <summary>Builds the object in the place that is given, or in the scene that was loaded first.</summary>
    /// <returns>Null for what isn't in here, and when its place is gone.</returns>
    public async Task<SceneObject?> Instantiate(AssetReferenceGameObject reference, SceneObject? container = null, bool instantinateInWorldSpace = false) =>
        CanPlace(reference, container) ? await reference.InstantiateAsync(container, instantinateInWorldSpace) : null;

    /// <inheritdoc cref="Instantiate(AssetReferenceGameObject, SceneObject?, bool)"/>
    public async Task<SceneObject?> Instantiate(AssetReferenceGameObject reference, Vector3 position, Quaternion rotation, SceneObject? container = null) =>
        CanPlace(reference, container) ? await reference.InstantiateAsync(position, rotation, container) : null;

    bool CanPlace(AssetReferenceGameObject reference, SceneObject? container) => Get<ObjectTemplate>(reference) != null && container is not { IsDestroyed: true };
}
