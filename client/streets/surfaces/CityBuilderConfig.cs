namespace Corvane.Streets;

/// <summary>The surfaces of the town's streets and squares, from <c>content/singletons/CityBuilderConfig.json</c>.</summary>
/// <remarks>All pictures are in one texture, the atlas. The shader has a list of them, and each texture coordinate contains an index in this list.</remarks>
public sealed class CityBuilderConfig : ScriptableSingleton<CityBuilderConfig>
{
    /// <summary>The length of the shader's list of pictures.</summary>
    const int MostSprites = 50;

    static readonly ShaderValueName AtlasProp = "_AtlasTex", SpritesProp = "_CityBuilderSprites";

    /// <summary>The pictures in the shader's list.</summary>
    Sprite[] _sprites = [];

    Task? _loading;
    bool _hasWarned;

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
    /// <exception cref="KeyNotFoundException">There is no surface with this name.</exception>
    public SurfaceDescription? Find(string? alias) => alias == null ? null
        : Array.Find(elements, element => element.alias == alias)
            ?? throw new KeyNotFoundException($"CityBuilderConfig has no surface with the alias '{alias}'.");

    public AreaSurfaceDescription? GetFirstAreaDesc(Node.NodeType type) =>
        elements.OfType<AreaSurfaceDescription>().FirstOrDefault(element => element.type == type);

    public IEnumerable<Sprite> EnumerateSprites() => elements.Select(element => element.view).OfType<Sprite>();

    /// <summary>Returns the index of a picture in the shader's list. If the list doesn't contain it, returns that of the first picture.</summary>
    public int GetSpriteIndex(Sprite? sprite)
    {
        int index = Array.IndexOf(_sprites, sprite);
        if (index < 0 && !_hasWarned)
            Log.Warning("Some surfaces of the streets have no picture. They are drawn with the first one of CityBuilderConfig.");
        _hasWarned |= index < 0;
        return Math.Max(index, 0);
    }

    /// <summary>Passes the list of pictures to the shader. Must be called again after a change of <see cref="elements"/>.</summary>
    public void UpdateShader()
    {
        _sprites = [.. EnumerateSprites().Take(MostSprites)];
        var positions = Array.ConvertAll(_sprites, GetPosition);
        Array.Resize(ref positions, MostSprites);
        App.Graphics.Globals.Set(SpritesProp, positions);
    }

    async Task Load()
    {
        var materials = await Task.WhenAll(
            roadmaterials.Append(material).Append(areaMaterial).Select(reference => App.Assets.LoadAsync<Material>(reference.guid)));
        await Task.WhenAll(elements.Select(element => element.Load(this)));
        Sprite[] sprites = [.. EnumerateSprites()];
        CheckSprites(sprites);
        var atlas = sprites.LastOrDefault()?.Texture;
        foreach (var loaded in materials)
            loaded.Values.Set(AtlasProp, atlas);
        UpdateShader();
    }

    static void CheckSprites(Sprite[] sprites)
    {
        foreach (var (before, sprite) in sprites.Zip(sprites.Skip(1)))
            if (before.Texture != sprite.Texture)
                // "All pictures must be in one texture." This is for the game's designers, whose language is Russian.
                Log.Error("Все спрайты в CityBuilderConfig должны быть в одной текстуре");
        if (sprites.Length > MostSprites)
            Log.Error(
                $"CityBuilderConfig has {sprites.Length} pictures, but the shader supports only {MostSprites}. The others are replaced by the first one.");
    }

    /// <summary>Returns the position and the size of a picture in the atlas, as fractions of the atlas's size.</summary>
    static Vector4 GetPosition(Sprite sprite)
    {
        // Without its edge, which would otherwise mix with the neighbouring pictures.
        const float Edge = 2;
        var (texture, pixels) = (sprite.Texture, sprite.Pixels);
        return new((pixels.X + Edge) / texture.Width, (pixels.Y + Edge) / texture.Height,
            (pixels.Width - 2 * Edge) / texture.Width, (pixels.Height - 2 * Edge) / texture.Height);
    }
}
