namespace Corvane;

/// <summary>Loads what references name. Nothing but an <see cref="Icon"/> is there at once.</summary>
public static class AssetReferenceExtensions
{
    const string Unbound = "BundlerReference is not bound to anything";

    extension(AssetReference reference)
    {
        /// <summary>Bytes to be fetched before it can be loaded; -1 while that isn't known.</summary>
        public int loadingBytesRemaining => reference.guid.Length == 0 ? 0 : Bundler.GetLoadingBytesRemaining([reference.guid]);

        /// <summary>A material is loaded anew each time, since whoever gets it may change it.</summary>
        public bool LoadAssetFromCache => reference is not AssetReferenceMaterial;

        /// <summary>Brings its bundle to the device.</summary>
        public Task Prefetch(LabeledLog? log = null) => Bundler.Prefetch(reference.guid, log);

        /// <summary>The asset as a more exact kind. Null for an unbound reference.</summary>
        public Task<T?> Load<T>(LabeledLog? log = null) where T : Asset =>
            reference.guid.Length == 0 ? Task.FromResult<T?>(null) : Bundler.Load<T>(reference.guid, reference.LoadAssetFromCache, log);

        /// <summary>For code that holds references of all kinds.</summary>
        public async Task<Asset?> LoadObject(LabeledLog? log = null) => reference switch
        {
            AssetReferenceGameObject template => await template.Load(log),
            AssetReferenceSprite sprite => await sprite.Load(log),
            AssetReferenceTexture texture => await texture.Load(log),
            AssetReferenceMaterial material => await material.Load(log),
            AssetReferenceSpriteAtlas atlas => await atlas.Load(log),
            AssetReferenceAudioClip clip => await clip.Load(log),
            _ => await reference.Load<DataAsset>(log),
        };
    }

    /// <summary>Templates that are built by code need no bundle.</summary>
    public static Task<ObjectTemplate?> Load(this AssetReferenceGameObject reference, LabeledLog? log = null) =>
        App.Assets.FindBuilder(reference.guid) is { } builder ? Task.FromResult<ObjectTemplate?>(builder) : reference.Load<ObjectTemplate>(log);

    public static Task<Sprite?> Load(this AssetReferenceSprite reference, LabeledLog? log = null) => reference.Load<Sprite>(log);

    public static Task<Bitmap?> Load(this AssetReferenceTexture reference, LabeledLog? log = null) => reference.Load<Bitmap>(log);

    public static Task<Material?> Load(this AssetReferenceMaterial reference, LabeledLog? log = null) => reference.Load<Material>(log);

    public static Task<Atlas?> Load(this AssetReferenceSpriteAtlas reference, LabeledLog? log = null) => reference.Load<Atlas>(log);

    public static Task<SoundClip?> Load(this AssetReferenceAudioClip reference, LabeledLog? log = null) => reference.Load<SoundClip>(log);

    /// <summary>Null for an unbound icon, and while its bundle isn't loaded.</summary>
    public static Sprite? GetIconSprite(this Icon? icon) => string.IsNullOrEmpty(icon?.guid) ? null : Bundler.TryLoadPreloaded<Sprite>(icon.guid);

    /// <exception cref="NullReferenceException">The reference is unbound.</exception>
    public static Task<Scene> LoadScene(this AssetReferenceScene reference, SceneMode mode, LabeledLog? log = null) =>
        reference.guid.Length == 0 ? throw new NullReferenceException(Unbound) : Bundler.LoadScene(reference.guid, mode, log);

    /// <summary>Builds the object and places it.</summary>
    /// <param name="reference">Its template.</param>
    /// <param name="container">Its parent. Without one it stands in the scene that was loaded first.</param>
    /// <param name="instantinateInWorldSpace">Its own place counts from the world's middle, not from the parent's.</param>
    /// <param name="log">Times the loading.</param>
    /// <returns>Null when its place went while it was loading.</returns>
    public static Task<SceneObject?> InstantiateAsync(this AssetReferenceGameObject reference, SceneObject? container = null, bool instantinateInWorldSpace = false, LabeledLog? log = null) =>
        Instantiate(reference, container, instantinateInWorldSpace, log, _ => { });

    /// <summary>Builds the object at a place in the world.</summary>
    /// <inheritdoc cref="InstantiateAsync(AssetReferenceGameObject, SceneObject?, bool, LabeledLog?)"/>
    public static Task<SceneObject?> InstantiateAsync(this AssetReferenceGameObject reference, Vector3 position, Quaternion rotation, SceneObject? container = null, LabeledLog? log = null) =>
        Instantiate(reference, container, keepWorldPlace: true, log, built => (built.Position, built.Rotation) = (position, rotation));

    static async Task<SceneObject?> Instantiate(AssetReferenceGameObject reference, SceneObject? container, bool keepWorldPlace, LabeledLog? log, Action<SceneObject> place)
    {
        var scene = container != null ? null : App.Scenes.Loaded.Count > 0 ? App.Scenes.Loaded[0] : App.Scenes.Persistent;
        if (reference.guid.Length == 0)
            throw new NullReferenceException(Unbound);
        SceneObject built;
        using (log?.LogLabel("Load"))
        {
            if (await reference.Load(log) is not { } template)
                return null;
            built = await template.BuildAsync();
        }
        if (scene is { IsLoaded: false } || container is { IsDestroyed: true })
        {
            built.Destroy();
            return null;
        }
        place(built);
        return scene?.Add(built) ?? container!.AddChild(built, keepWorldPlace);
    }
}
