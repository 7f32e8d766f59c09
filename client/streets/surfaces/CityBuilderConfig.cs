namespace Corvane.Streets;

/// <summary>The surfaces of the town's streets and squares, from <c>content/singletons/CityBuilderConfig.json</c>.</summary>
public sealed class CityBuilderConfig : ScriptableSingleton<CityBuilderConfig>
{
    static readonly ShaderValueName AtlasProp = "_AtlasTex";

    readonly SurfaceAtlas _atlas = new();
    Task? _loading;

    public SurfaceDescription[] elements = [];

    /// <summary>The material of street meshes with a single submesh. Other street meshes use <see cref="roadmaterials"/>.</summary>
    public AssetReferenceMaterial material = new();

    /// <summary>The materials of meshes with several kinds of surfaces, indexed by <see cref="CityPolygon.CityPolygonMeshMaterial"/>.</summary>
    public AssetReferenceMaterial[] roadmaterials = [];

    /// <summary>The material of areas that <see cref="AreaBuilder"/> draws, such as yards.</summary>
    public AssetReferenceMaterial areaMaterial = new();

    /// <summary>Loads the materials and pictures. Must complete before any street is built. Further calls return the same task.</summary>
    public Task Init() => _loading ??= Load();

    /// <summary>Returns the surface with this name, or null if the name is null.</summary>
    /// <exception cref="KeyNotFoundException">There is no surface of this type with this name.</exception>
    public T? Find<T>(string? alias) where T : SurfaceDescription => alias == null ? null
        : elements.OfType<T>().FirstOrDefault(element => element.alias == alias)
            ?? throw new KeyNotFoundException($"CityBuilderConfig has no {typeof(T).Name} with the alias '{alias}'.");

    public AreaSurfaceDescription? GetFirstAreaDesc(Node.NodeType type) =>
        elements.OfType<AreaSurfaceDescription>().FirstOrDefault(element => element.type == type);

    public IEnumerable<Sprite> EnumerateSprites() => elements.Select(element => element.view).OfType<Sprite>();

    /// <inheritdoc cref="SurfaceAtlas.GetIndex"/>
    public int GetSpriteIndex(Sprite? sprite) => _atlas.GetIndex(sprite);

    /// <summary>Passes the pictures to the shader. Must be called again after a change of <see cref="elements"/>.</summary>
    public void UpdateShader() => _atlas.SetSprites(EnumerateSprites());

    async Task Load()
    {
        var references = roadmaterials.Append(material).Append(areaMaterial);
        var materials = await Task.WhenAll(references.Select(reference => App.Assets.LoadAsync<Material>(reference.guid)));
        await Task.WhenAll(elements.Select(element => element.LoadView()));
        Sprite[] sprites = [.. EnumerateSprites()];
        SurfaceAtlas.Check(sprites);
        // All pictures are in the same texture.
        var texture = sprites.LastOrDefault()?.Texture;
        foreach (var loaded in materials)
            loaded.Values.Set(AtlasProp, texture);
        UpdateShader();
    }
}
