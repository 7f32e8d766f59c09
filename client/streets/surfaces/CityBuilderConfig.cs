namespace Corvane.Streets;

/// <summary>What streets and squares are made of. It stands in <c>content/singletons/CityBuilderConfig.json</c>.</summary>
/// <remarks>All pictures lie in one atlas. A texture coordinate holds the place in the picture and, last, the number of the picture.</remarks>
public sealed class CityBuilderConfig : ScriptableSingleton<CityBuilderConfig>
{
    /// <summary>What the shader has room for.</summary>
    const int MostSprites = 50;

    /// <summary>Neighbours in the atlas would else shine through at the edges.</summary>
    const float SpareEdge = 2;

    static readonly ShaderValueName AtlasProp = "_AtlasTex", SpritesProp = "_CityBuilderSprites";

    readonly Vector4[] _rects = new Vector4[MostSprites];
    Task? _loading;
    bool _missesSprites;

    public SurfaceDescription[] elements = [];

    /// <summary>For what has one kind of surface only.</summary>
    public AssetReferenceMaterial material = new();

    /// <summary>For the others, by <see cref="CityPolygon.CityPolygonMeshMaterial"/>.</summary>
    public AssetReferenceMaterial[] roadmaterials = [];

    /// <summary>For squares and yards that stand by themselves.</summary>
    public AssetReferenceMaterial areaMaterial = new();

    /// <summary>Loads the pictures and gives them to the shader. Before that, nothing can be built.</summary>
    public Task Init() => _loading ??= Load();

    /// <summary>None for no name.</summary>
    /// <exception cref="KeyNotFoundException">There is no such surface.</exception>
    public SurfaceDescription? Find(string? alias) => alias == null ? null
        : Array.Find(elements, element => element.alias == alias) ?? throw new KeyNotFoundException($"No surface of the town is called '{alias}'.");

    public IEnumerable<Sprite> EnumerateSprites() => elements.Select(element => element.view).OfType<Sprite>();

    /// <summary>The number of a picture for the shader. What has none is drawn with the first.</summary>
    public int GetSpriteIndex(Sprite? sprite)
    {
        int index = 0;
        foreach (var known in EnumerateSprites())
            if (known == sprite)
                return index < MostSprites ? index : 0;
            else
                index++;
        if (!_missesSprites)
            Log.Warning("Some streets have no picture of their own; they are drawn with the first.");
        _missesSprites = true;
        return 0;
    }

    public void UpdateShader()
    {
        Array.Clear(_rects);
        int index = 0;
        foreach (var sprite in EnumerateSprites().Take(MostSprites))
        {
            var (texture, pixels) = (sprite.Texture, sprite.Pixels);
            _rects[index++] = new((pixels.X + SpareEdge) / texture.Width, (pixels.Y + SpareEdge) / texture.Height,
                (pixels.Width - 2 * SpareEdge) / texture.Width, (pixels.Height - 2 * SpareEdge) / texture.Height);
        }
        App.Graphics.Globals.Set(SpritesProp, _rects);
    }

    /// <summary>The first plain paving.</summary>
    public AreaSurfaceDescription? GetFirstAreaDesc(Node.NodeType type) => elements.OfType<AreaSurfaceDescription>().FirstOrDefault(element => element.type == type);

    async Task Load()
    {
        var materials = await Task.WhenAll(roadmaterials.Append(material).Append(areaMaterial).Select(reference => App.Assets.LoadAsync<Material>(reference.guid)));
        await Task.WhenAll(elements.Select(element => element.Load(this)));
        Sprite[] sprites = [.. EnumerateSprites()];
        foreach (var (before, sprite) in sprites.Zip(sprites.Skip(1)))
            if (before.Texture != sprite.Texture)
                Log.Error("Все спрайты в CityBuilderConfig должны быть в одной текстуре");
        if (sprites.Length > MostSprites)
            Log.Error($"The streets have {sprites.Length} pictures; only the first {MostSprites} are drawn.");
        foreach (var material in materials)
            material.Values.Set(AtlasProp, sprites.LastOrDefault()?.Texture);
        UpdateShader();
    }
}
