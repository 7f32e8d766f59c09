namespace Corvane;

/// <summary>Loads the assets to which references point.</summary>
public static class AssetReferenceExtensions
{
    const string Unbound = "BundlerReference is not bound to anything";

    extension(AssetReference reference)
    {
        /// <summary>The number of bytes that must still be loaded for the asset. -1 while the asset list isn't loaded.</summary>
        public int loadingBytesRemaining => reference.guid.Length == 0 ? 0 : Bundler.GetLoadingBytesRemaining([reference.guid]);

        /// <summary>Whether loads of the same asset share one task. Each load of a material is separate.</summary>
        public bool LoadAssetFromCache => reference is not AssetReferenceMaterial;

        /// <summary>Opens the bundle of the asset, and downloads it first if it is missing. The asset itself isn't loaded.</summary>
        public Task Prefetch(LabeledLog? log = null) => Bundler.Prefetch(reference.guid, log);

        /// <summary>Loads the asset from its bundle as the given type. Returns null if the reference is empty.</summary>
        /// <remarks>Doesn't find templates that are registered with <see cref="TemplateAttribute"/>. Load these without a type.</remarks>
        public Task<T?> Load<T>(LabeledLog? log = null) where T : Asset =>
            reference.guid.Length == 0 ? Task.FromResult<T?>(null) : Bundler.Load<T>(reference.guid, reference.LoadAssetFromCache, log);

        /// <summary>Loads the asset as the type for this kind of reference, such as <see cref="Sprite"/> for an <see cref="AssetReferenceSprite"/>.</summary>
        /// <remarks>Intended for code that handles references of all kinds.</remarks>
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

    // Each kind of reference loads one type of asset.

    /// <summary>Loads a template. If it is registered with <see cref="TemplateAttribute"/>, no bundle is needed.</summary>
    public static Task<ObjectTemplate?> Load(this AssetReferenceGameObject reference, LabeledLog? log = null) =>
        App.Assets.FindBuilder(reference.guid) is { } builder ? Task.FromResult<ObjectTemplate?>(builder) : reference.Load<ObjectTemplate>(log);

    public static Task<Sprite?> Load(this AssetReferenceSprite reference, LabeledLog? log = null) => reference.Load<Sprite>(log);

    public static Task<Bitmap?> Load(this AssetReferenceTexture reference, LabeledLog? log = null) => reference.Load<Bitmap>(log);

    public static Task<Material?> Load(this AssetReferenceMaterial reference, LabeledLog? log = null) => reference.Load<Material>(log);

    public static Task<Atlas?> Load(this AssetReferenceSpriteAtlas reference, LabeledLog? log = null) => reference.Load<Atlas>(log);

    public static Task<SoundClip?> Load(this AssetReferenceAudioClip reference, LabeledLog? log = null) => reference.Load<SoundClip>(log);

    /// <summary>Returns the sprite of an icon, or null if the icon is empty or its bundle isn't loaded yet.</summary>
    public static Sprite? GetIconSprite(this Icon? icon) => string.IsNullOrEmpty(icon?.guid) ? null : Bundler.TryLoadPreloaded<Sprite>(icon.guid);

    /// <summary>Loads the scene to which the reference points.</summary>
    /// <exception cref="NullReferenceException">The reference is empty.</exception>
    public static Task<Scene> LoadScene(this AssetReferenceScene reference, SceneMode mode, LabeledLog? log = null) =>
        reference.guid.Length == 0 ? throw new NullReferenceException(Unbound) : Bundler.LoadScene(reference.guid, mode, log);

    /// <summary>Builds a new object from a template and adds it to the game.</summary>
    /// <param name="reference">The reference to the template.</param>
    /// <param name="container">The parent of the new object. With null, the object is added to the scene that was loaded first.</param>
    /// <param name="instantinateInWorldSpace">Whether the template's own position is a world position. Otherwise, it is relative to the parent.</param>
    /// <param name="log">Logs how long loading takes, unless null.</param>
    /// <returns>The object. Null if there is no such template, or if the parent or scene was destroyed while the template was loading.</returns>
    public static Task<SceneObject?> InstantiateAsync(
        this AssetReferenceGameObject reference, SceneObject? container = null, bool instantinateInWorldSpace = false, LabeledLog? log = null) =>
        Instantiate(reference, container, instantinateInWorldSpace, log, place: null);

    /// <summary>Builds a new object from a template and adds it at a position in the world.</summary>
    /// <inheritdoc cref="InstantiateAsync(AssetReferenceGameObject, SceneObject?, bool, LabeledLog?)"/>
    public static Task<SceneObject?> InstantiateAsync(
        this AssetReferenceGameObject reference, Vector3 position, Quaternion rotation, SceneObject? container = null, LabeledLog? log = null) =>
        Instantiate(reference, container, keepWorldTransform: true, log, (position, rotation));

    static async Task<SceneObject?> Instantiate(AssetReferenceGameObject reference, SceneObject? container, bool keepWorldTransform, LabeledLog? log,
        (Vector3 Position, Quaternion Rotation)? place)
    {
        if (reference.guid.Length == 0)
            throw new NullReferenceException(Unbound);
        // Chosen before the template is loaded, because the first scene may be another one afterwards.
        var scene = App.Scenes.Loaded.Count > 0 ? App.Scenes.Loaded[0] : App.Scenes.Persistent;
        SceneObject built;
        using (log?.LogLabel("Load"))
        {
            var template = await reference.Load(log);
            if (template == null)
                return null;
            built = await template.BuildAsync();
        }
        bool canAdd = container != null ? !container.IsDestroyed : scene.IsLoaded;
        if (!canAdd)
        {
            built.Destroy();
            return null;
        }
        if (place is { } wanted)
        {
            built.Position = wanted.Position;
            built.Rotation = wanted.Rotation;
        }
        return container != null ? container.AddChild(built, keepWorldTransform) : scene.Add(built);
    }
}
