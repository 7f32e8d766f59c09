namespace Corvane.Streets;

/// <summary>The surfaces of the town's streets and squares, from <c>content/singletons/CityBuilderConfig.json</c>.</summary>
/// <remarks>All pictures must be in one atlas. The last component of a texture coordinate is the index of the picture.</remarks>
public sealed class CityBuilderConfig : ScriptableSingleton<CityBuilderConfig>
{
    /// <summary>The maximum number of surface pictures that the shader supports.</summary>
    const int MostSprites = 50;

    /// <summary>The width that is cut off each side of a picture, in pixels. Otherwise, parts of neighbouring pictures in the atlas would be visible.</summary>
    const float SpareEdge = 2;

    static readonly ShaderValueName AtlasProp = "_AtlasTex", SpritesProp = "_CityBuilderSprites";

    /// <summary>The position and size of each picture in the atlas, as fractions of its size.</summary>
    readonly Vector4[] _rects = new Vector4[MostSprites];

    /// <summary>The pictures, in the order in which the shader has received them.</summary>
    Sprite[] _sprites = [];

    Task? _loading;

    /// <summary>Whether <see cref="GetSpriteIndex"/> has already warned about a missing picture. It does so only once.</summary>
    bool _missesSprites;

    public SurfaceDescription[] elements = [];

    /// <summary>The material of street meshes with a single submesh. Other street meshes use <see cref="roadmaterials"/>.</summary>
    public AssetReferenceMaterial material = new();

    /// <summary>The materials of meshes with several kinds of surfaces, indexed by <see cref="CityPolygon.CityPolygonMeshMaterial"/>.</summary>
    public AssetReferenceMaterial[] roadmaterials = [];

    /// <summary>The material of areas that <see cref="AreaBuilder"/> draws, such as yards.</summary>
    public AssetReferenceMaterial areaMaterial = new();

    /// <summary>Loads the pictures and passes them to the shader. Must complete before any street is built.</summary>
    public Task Init() => _loading ??= Load();

    /// <summary>Returns the surface with this name, or null if the name is null.</summary>
    /// <exception cref="KeyNotFoundException">There is no surface with this name.</exception>
    public SurfaceDescription? Find(string? alias) => alias == null ? null
        : Array.Find(elements, element => element.alias == alias)
            ?? throw new KeyNotFoundException($"CityBuilderConfig has no surface with the alias '{alias}'.");

    public IEnumerable<Sprite> EnumerateSprites() => elements.Select(element => element.view).OfType<Sprite>();

    /// <summary>Returns the index of a picture in the list that the shader uses. Pictures that aren't in the list are replaced by the first one.</summary>
    public int GetSpriteIndex(Sprite? sprite)
    {
        int index = Array.IndexOf(_sprites, sprite);
        if (index < 0 && !_missesSprites)
        {
            Log.Warning("Some surfaces of the streets have no picture. They are drawn with the first one of CityBuilderConfig.");
            _missesSprites = true;
        }
        return index is >= 0 and < MostSprites ? index : 0;
    }

    /// <summary>Passes the positions of all pictures in the atlas to the shader. Must be called again after a change of <see cref="elements"/>.</summary>
    public void UpdateShader()
    {
        _sprites = [.. EnumerateSprites()];
        Array.Clear(_rects);
        for (int i = 0; i < Math.Min(_sprites.Length, MostSprites); i++)
        {
            var (texture, pixels) = (_sprites[i].Texture, _sprites[i].Pixels);
            _rects[i] = new((pixels.X + SpareEdge) / texture.Width, (pixels.Y + SpareEdge) / texture.Height,
                (pixels.Width - 2 * SpareEdge) / texture.Width, (pixels.Height - 2 * SpareEdge) / texture.Height);
        }
        App.Graphics.Globals.Set(SpritesProp, _rects);
    }

    public AreaSurfaceDescription? GetFirstAreaDesc(Node.NodeType type) =>
        elements.OfType<AreaSurfaceDescription>().FirstOrDefault(element => element.type == type);

    async Task Load()
    {
        var materials = await Task.WhenAll(
            roadmaterials.Append(material).Append(areaMaterial).Select(reference => App.Assets.LoadAsync<Material>(reference.guid)));
        await Task.WhenAll(elements.Select(element => element.Load(this)));
        Sprite[] sprites = [.. EnumerateSprites()];
        foreach (var (before, sprite) in sprites.Zip(sprites.Skip(1)))
            if (before.Texture != sprite.Texture)
                // The message says the same as the remarks of this class: all pictures must be in one texture.
                Log.Error("Все спрайты в CityBuilderConfig должны быть в одной текстуре");
        if (sprites.Length > MostSprites)
            Log.Error(
                $"CityBuilderConfig has {sprites.Length} pictures, but the shader supports only {MostSprites}. The others are replaced by the first one.");
        foreach (var loaded in materials)
            loaded.Values.Set(AtlasProp, sprites.LastOrDefault()?.Texture);
        UpdateShader();
    }
}
