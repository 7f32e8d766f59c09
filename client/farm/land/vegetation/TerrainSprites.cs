using Corvane.World;

namespace Corvane.Farm;

/// <summary>Draws plants and small objects as sprites. All sprites in a block of the land are one mesh, which is drawn in one step.</summary>
/// <remarks>The shader gets the state of the land as values, so that opened land doesn't need new meshes.</remarks>
public abstract class TerrainSprites : Component, IUpdatableMesh, IEditable
{
    /// <summary>Used instead of a district's number for sprites that aren't darkened in locked districts of the town.</summary>
    protected const float UnderVignette = int.MaxValue;

    static readonly ShaderValueName
        MainTex = "_MainTex", ColorMask = "_ColorMask", ColorMaskPlace = "_ColorMaskPlace", LastDistrict = "_LastDistrict",
        ExpansionMask = "_ExpansionMask", ExpansionColoredMask = "_ExpansionColoredMask", LockedColor = "_LockedColor", VignetteColor = "_VignetteColor";

    readonly ShaderValues _materialProps = new();
    readonly List<Mesh> _meshes = [];
    readonly SceneObject _blocks = new("blocks");
    LandLookup? _land;

    protected TerrainSprites() => Object.AddChild(_blocks);

    public Material material { get; init; } = VegetationShaders.PlantMaterial;

    public Material? shadowMaterial { get; init; }

    /// <summary>The side length of a block, in cells.</summary>
    public int meshBlockSize { get; init; } = 10;

    /// <summary>Whether plants in locked districts of the town are darkened.</summary>
    public bool lockedCityEnabled { get; init; }

    public int vertexCount { get; private set; }

    public IReadOnlyList<Mesh> meshes => _meshes;

    /// <summary>A plant or a small object on the terrain.</summary>
    /// <param name="Size">The scale: the number of cells that 1000 pixels of the sprite cover, in width and height.</param>
    /// <param name="Animated">Whether it moves in the wind.</param>
    protected readonly record struct Instance(Vector3 Position, Sprite Look, Vector2 Size, bool Animated);

    /// <summary>Prepares <see cref="Refresh"/>, so that plants can look different on closed land. Must be called when the farm and town have loaded.</summary>
    /// <remarks>Scenes without a farm, such as expeditions, have no closed land. There, all plants look the same.</remarks>
    public void OnWorldLoaded() => _land = GameScenePlayerMap.Get() == null ? null : new(lockedCityEnabled);

    /// <summary>Generates all meshes again. If the sprites are in several textures, which is an error, the old meshes stay.</summary>
    public void Refresh()
    {
        Prepare();
        if (!TryFindAtlas(out var atlas))
            return;
        _materialProps.Set(MainTex, atlas);
        _materialProps.Set(LockedColor, GlobalContent.instance!.lockedCityColor);
        _materialProps.Set(VignetteColor, GlobalContent.instance!.vignetteColor);
        ClearMeshes();
        foreach (var (block, instances) in EnumerateInstances())
            if (GenerateMeshForBlock(block, instances) is { } mesh)
                Show(mesh);
    }

    /// <summary>Tints the plants depending on their positions.</summary>
    /// <param name="texture">The colours, or null to leave the plants unchanged.</param>
    /// <param name="area">The area that the texture covers, in world units along x and z.</param>
    public void SetColorMask(Texture? texture, RectF area = default)
    {
        _materialProps.Set(ColorMask, texture);
        _materialProps.Set(ColorMaskPlace, texture == null ? default : new Vector4(area.Min, area.Width, area.Height));
    }

    /// <summary>Sets the last unlocked district of the town. Plants in later districts are darkened.</summary>
    public void SetLastDistrict(int district) => _materialProps.Set(LastDistrict, district);

    /// <summary>Hides tall plants (those that move in the wind) on land that is open or being cleared. <see cref="ExpansionMasks"/> creates the mask.</summary>
    public void SetExpansionMask(IReadOnlyList<float> mask) => SetMask(ExpansionMask, mask);

    /// <summary>Sets on which land the plants are darkened. <see cref="ExpansionMasks"/> creates the mask.</summary>
    public void SetExpansionColoredMask(IReadOnlyList<float> mask) => SetMask(ExpansionColoredMask, mask);

    /// <summary>Hides the plants in cells that entities cover.</summary>
    /// <inheritdoc cref="TerrainWorldComponent.SetCover"/>
    public void SetCover(Texture cover, RectF area)
    {
        _materialProps.Set(VegetationShaders.Cover, cover);
        _materialProps.Set(VegetationShaders.CoverPlace, new Vector4(area.Min, area.Width, area.Height));
    }

    protected virtual void Prepare() { }

    /// <summary>All sprites that the component can draw. They must be in the same texture.</summary>
    protected abstract IEnumerable<Sprite?> Looks { get; }

    /// <summary>Returns the blocks of the land, each with its area (along x and z) and its sprites.</summary>
    protected abstract IEnumerable<(RectF Block, IEnumerable<Instance> Instances)> EnumerateInstances();

    /// <summary>The minimum height of each mesh's bounds, for culling and sorting. It doesn't affect the size in which plants are drawn.</summary>
    protected virtual float Height => 1;

    /// <summary>Returns whether a sprite looks the same in locked districts of the town, which otherwise darken it.</summary>
    protected virtual bool IsUnderVignette(Vector2 point) => false;

    protected override void OnDestroy() => ClearMeshes();

    /// <summary>Finds the texture that contains all sprites. Returns false if they are in several textures, because each mesh is drawn with only one.</summary>
    bool TryFindAtlas(out Texture? atlas)
    {
        var pages = Looks.Select(look => look?.Texture).Distinct().ToList();
        atlas = pages.FirstOrDefault();
        if (pages.Count > 1)
            Log.Error("All sprites should be from one texture", this);
        return pages.Count <= 1;
    }

    Mesh? GenerateMeshForBlock(RectF block, IEnumerable<Instance> instances)
    {
        var mesh = new SpriteMeshBuilder(Height);
        _land?.SelectBlock(block);
        foreach (var (position, look, size, animated) in instances)
            mesh.AddSprite(position, look, size, GetLandState(Object.ToWorld(position).ToVector2(), animated));
        return mesh.Build($"{Object.Name} {block.X} {block.Y}");
    }

    /// <summary>Returns the values from which the shader knows how the state of the land changes a sprite.</summary>
    /// <returns>
    /// The id of the district (-1 outside all districts) or <see cref="UnderVignette"/>, the id of the piece of land plus 1 (0 outside all land), and 1
    /// if the sprite moves in the wind.
    /// </returns>
    Vector3 GetLandState(Vector2 point, bool animated) => new(
        IsUnderVignette(point) ? UnderVignette : _land?.GetDistrictId(point) ?? -1,
        _land?.GetExpansionId(point) + 1 ?? 0,
        animated ? 1 : 0);

    void Show(Mesh mesh)
    {
        _meshes.Add(mesh);
        vertexCount += mesh.VertexCount;
        _blocks.AddChild(new MeshRenderer { Mesh = mesh, Material = material, Values = _materialProps, CastsShadow = false, SortingOrder = 1 });
        if (shadowMaterial == null)
            return;
        var shadow = _blocks.AddChild(new MeshRenderer { Mesh = mesh, Material = shadowMaterial, Values = _materialProps, CastsShadow = false });
        shadow.Object.Layer = LayersUtils.LayerShadow;
    }

    void ClearMeshes()
    {
        _blocks.DestroyChildren();
        foreach (var mesh in _meshes)
            mesh.Dispose();
        _meshes.Clear();
        vertexCount = 0;
    }

    void SetMask(ShaderValueName name, IReadOnlyList<float> mask) => _materialProps.Set(name, mask.Select(element => new Vector4(element, 0, 0, 0)).ToArray());
}
