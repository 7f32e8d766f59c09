using Corvane.World;

namespace Corvane.Farm;

/// <summary>Draws plants and small objects as sprites. All sprites in a block of the land are one mesh, which is drawn in one step.</summary>
/// <remarks>This part creates the meshes. TerrainSprites.Land.cs tells the shader the state of the land, on which the look of the sprites depends.</remarks>
public abstract partial class TerrainSprites : Component, IUpdatableMesh, IEditable
{
    static readonly ShaderValueName MainTex = "_MainTex", LockedColor = "_LockedColor", VignetteColor = "_VignetteColor";

    // Special ids for the shader: Outside if a sprite is in no district or not on the farm's land, BrightDistrict if locked districts don't darken it.
    const int Outside = -1, BrightDistrict = int.MaxValue;

    readonly List<Mesh> _meshes = [];
    readonly SceneObject _blocks = new("blocks");

    /// <summary>The texture and colours of all meshes, and the state of the land, which the other part sets.</summary>
    readonly ShaderValues _materialProps = new();

    /// <summary>Whether the sprites stand on the farm or in the town. False in other scenes, such as expeditions, where the land has no state.</summary>
    bool _hasLand;

    protected TerrainSprites() => Object.AddChild(_blocks);

    public Material material { get; init; } = VegetationShaders.PlantMaterial;

    /// <summary>The material that draws the shadows of the sprites, or null if they have none.</summary>
    public Material? shadowMaterial { get; init; }

    /// <summary>Whether plants in locked districts of the town are darkened.</summary>
    public bool lockedCityEnabled { get; init; }

    /// <summary>The side length of a block, in cells.</summary>
    public int meshBlockSize { get; init; } = 10;

    public int vertexCount { get; private set; }
    public IReadOnlyList<Mesh> meshes => _meshes;

    /// <summary>All sprites that the component can draw. They must be in the same texture.</summary>
    protected abstract IEnumerable<Sprite?> Looks { get; }

    /// <summary>The minimum height of each mesh's bounds, for culling and sorting. It doesn't affect the size in which plants are drawn.</summary>
    protected virtual float Height => 1;

    /// <summary>A plant or a small object on the terrain.</summary>
    /// <param name="Size">The scale: the number of cells that 1000 pixels of the sprite cover, in width and height.</param>
    /// <param name="Animated">Whether it moves in the wind.</param>
    protected readonly record struct Instance(Vector3 Position, Sprite Look, Vector2 Size, bool Animated);

    /// <summary>Prepares <see cref="Refresh"/>, so that plants can look different on closed land. Must be called when the farm and town have loaded.</summary>
    public void OnWorldLoaded() => _hasLand = GameScenePlayerMap.Get() != null;

    /// <summary>Generates all meshes again. If the sprites are in several textures, which is an error, the old meshes stay.</summary>
    public void Refresh()
    {
        Prepare();
        // Each mesh is drawn with only one texture. Sprites that haven't loaded count as a different one, so that they are reported, too.
        Texture?[] textures = [.. Looks.Select(look => look?.Texture).Distinct()];
        if (textures.Length > 1)
        {
            Log.Error("All sprites should be from one texture", this);
            return;
        }
        _materialProps.Set(MainTex, textures.FirstOrDefault());
        _materialProps.Set(LockedColor, GlobalContent.instance!.lockedCityColor);
        _materialProps.Set(VignetteColor, GlobalContent.instance!.vignetteColor);
        ClearMeshes();
        foreach (var (block, instances) in EnumerateInstances())
            if (GenerateMeshForBlock(block, instances) is { } mesh)
                Show(mesh);
    }

    /// <summary>Called before the meshes are generated, so that derived classes can adapt their data to changes.</summary>
    protected virtual void Prepare() { }

    /// <summary>Returns the blocks of the land, each with its area (along x and z) and its sprites.</summary>
    protected abstract IEnumerable<(RectF Block, IEnumerable<Instance> Instances)> EnumerateInstances();

    /// <summary>Returns whether locked districts of the town don't darken a sprite at this point.</summary>
    protected virtual bool StaysBright(Vector2 point) => false;

    protected override void OnDestroy() => ClearMeshes();

    Mesh? GenerateMeshForBlock(RectF block, IEnumerable<Instance> instances)
    {
        var mesh = new SpriteMeshBuilder(Height);
        var land = _hasLand ? new LandLookup(block, lockedCityEnabled) : null;
        foreach (var (position, look, scale, animated) in instances)
        {
            var point = Object.ToWorld(position).ToVector2();
            int district = StaysBright(point) ? BrightDistrict : land?.GetDistrictId(point) ?? Outside;
            mesh.AddSprite(position, look, scale * look.Pixels.Size / 1000, district, land?.GetExpansionId(point) ?? Outside, animated);
        }
        return mesh.Build($"{Object.Name} {block.X} {block.Y}");
    }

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
}
