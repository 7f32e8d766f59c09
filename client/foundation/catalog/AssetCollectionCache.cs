namespace Corvane;

/// <summary>Loads a group of assets in advance, for example all those of a screen, and keeps them.</summary>
public sealed class AssetCollectionCache
{
    readonly Dictionary<AssetReference, Asset?> _cache;

    AssetCollectionCache(Dictionary<AssetReference, Asset?> cache) => _cache = cache;

    /// <summary>Loads the assets. Fails if one of them can't be loaded.</summary>
    /// <param name="references">The assets. References that are null or empty are skipped.</param>
    public static async Task<AssetCollectionCache> Load(IEnumerable<AssetReference?> references)
    {
        // The same asset may be referenced several times.
        AssetReference[] wanted = [.. references.OfType<AssetReference>().Where(reference => reference.guid != "").Distinct()];
        var assets = await Task.WhenAll(wanted.Select(reference => reference.LoadObject()));
        return new(wanted.Zip(assets).ToDictionary());
    }

    /// <summary>The loaded asset, or null if it isn't in this collection.</summary>
    public Asset? this[AssetReference reference] => _cache.GetValueOrDefault(reference);

    /// <exception cref="InvalidCastException">The asset has another type.</exception>
    public T? Get<T>(AssetReference reference) where T : Asset => (T?)this[reference];

    /// <summary>Builds an object from a loaded asset. It becomes a child of the container, or a root of the first loaded scene.</summary>
    /// <returns>The object, or null if the asset isn't in this collection or the container is destroyed.</returns>
    public async Task<SceneObject?> Instantiate(AssetReferenceGameObject reference, SceneObject? container = null, bool instantinateInWorldSpace = false) =>
        CanPlace(reference, container) ? await reference.InstantiateAsync(container, instantinateInWorldSpace) : null;

    /// <inheritdoc cref="Instantiate(AssetReferenceGameObject, SceneObject?, bool)"/>
    public async Task<SceneObject?> Instantiate(AssetReferenceGameObject reference, Vector3 position, Quaternion rotation, SceneObject? container = null) =>
        CanPlace(reference, container) ? await reference.InstantiateAsync(position, rotation, container) : null;

    bool CanPlace(AssetReferenceGameObject reference, SceneObject? container) =>
        Get<ObjectTemplate>(reference) != null && container is not { IsDestroyed: true };
}
