namespace Corvane;

/// <summary>Loads the assets to which references point.</summary>
/// <remarks>If a method gets a <see cref="LabeledLog"/>, it logs how long each step takes.</remarks>
public static class AssetReferenceExtensions
{
    extension(AssetReference reference)
    {
        /// <summary>The number of bytes that must still be loaded for the asset. -1 while the asset list isn't loaded.</summary>
        public int loadingBytesRemaining => reference.IsNull() ? 0 : Bundler.GetLoadingBytesRemaining([reference.guid]);

        /// <summary>Whether a load can reuse the result of an earlier one. Materials are searched in their bundle again, with the same result.</summary>
        public bool LoadAssetFromCache => reference is not AssetReferenceMaterial;
    }

    /// <summary>Opens the bundle of the asset, and downloads it first if it is missing. The asset itself isn't loaded.</summary>
    public static Task Prefetch(this AssetReference reference, LabeledLog? log = null) => Bundler.Prefetch(reference.guid, log);

    /// <summary>Loads the asset from its bundle as the given type. Returns null if the reference is empty.</summary>
    /// <remarks>Doesn't find templates that are registered with <see cref="TemplateAttribute"/>. Load these without a type.</remarks>
    public static Task<T?> Load<T>(this AssetReference reference, LabeledLog? log = null) where T : Asset =>
        reference.IsNull() ? Task.FromResult<T?>(null) : Bundler.Load<T>(reference.guid, reference.LoadAssetFromCache, log);

    // Each kind of reference belongs to one type of asset. A new kind needs an overload of Load here, and a line in LoadObject.

    /// <summary>Loads a template. If it is registered with <see cref="TemplateAttribute"/>, no bundle is needed.</summary>
    public static Task<ObjectTemplate?> Load(this AssetReferenceGameObject reference, LabeledLog? log = null) =>
        App.Assets.FindBuilder(reference.guid) is { } builder ? Task.FromResult<ObjectTemplate?>(builder) : reference.Load<ObjectTemplate>(log);

    public static Task<Sprite?> Load(this AssetReferenceSprite reference, LabeledLog? log = null) => reference.Load<Sprite>(log);

    public static Task<Bitmap?> Load(this AssetReferenceTexture reference, LabeledLog? log = null) => reference.Load<Bitmap>(log);

    public static Task<Material?> Load(this AssetReferenceMaterial reference, LabeledLog? log = null) => reference.Load<Material>(log);

    public static Task<Atlas?> Load(this AssetReferenceSpriteAtlas reference, LabeledLog? log = null) => reference.Load<Atlas>(log);

    public static Task<SoundClip?> Load(this AssetReferenceAudioClip reference, LabeledLog? log = null) => reference.Load<SoundClip>(log);

    /// <summary>Loads the asset of any kind of reference.</summary>
    public static async Task<Asset?> LoadObject(this AssetReference reference, LabeledLog? log = null) => reference switch
    {
        AssetReferenceGameObject template => await template.Load(log),
        AssetReferenceSprite sprite => await sprite.Load(log),
        AssetReferenceTexture texture => await texture.Load(log),
        AssetReferenceMaterial material => await material.Load(log),
        AssetReferenceSpriteAtlas atlas => await atlas.Load(log),
        AssetReferenceAudioClip clip => await clip.Load(log),
        _ => await reference.Load<DataAsset>(log),
    };

    /// <exception cref="NullReferenceException">The reference is empty.</exception>
    public static Task<Scene> LoadScene(this AssetReferenceScene reference, SceneMode mode, LabeledLog? log = null)
    {
        reference.ThrowIfEmpty();
        return Bundler.LoadScene(reference.guid, mode, log);
    }

    /// <summary>Returns the sprite of an icon. Returns null if the icon is empty or its bundle isn't loaded yet.</summary>
    public static Sprite? GetIconSprite(this Icon? icon) => icon.IsNull() ? null : Bundler.TryLoadPreloaded<Sprite>(icon!.guid);

    /// <summary>Throws the same exception as for null if the reference is empty, because an empty reference equals null.</summary>
    internal static void ThrowIfEmpty(this AssetReference reference)
    {
        if (reference.IsNull())
            throw new NullReferenceException("BundlerReference is not bound to anything");
    }
}
