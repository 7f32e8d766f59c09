using Corvane.World;

namespace Corvane.Farm;

/// <summary>Plants and small things that are pictures: one mesh for each block of the land, drawn at once.</summary>
/// <remarks>How far the player has come reaches them as values of their shader, so that opening land builds no mesh anew.</remarks>
public abstract class TerrainSprites : Component, IUpdatableMesh, IEditable
{
    /// <summary>Given as the district of what stands within the outline of closed land.</summary>
    protected const float UnderVignette = int.MaxValue;

    /// <summary>From pixels of a picture to cells.</summary>
    const float PixelSize = 1 / 1000f;

    static readonly ShaderValueName
        MainTex = "_MainTex", ColorMask = "_ColorMask", ColorMaskPlace = "_ColorMaskPlace", LastDistrict = "_LastDistrict",
        ExpansionMask = "_ExpansionMask", ExpansionColoredMask = "_ExpansionColoredMask", LockedColor = "_LockedColor", VignetteColor = "_VignetteColor";

    readonly ShaderValues _materialProps = new();
    readonly List<Mesh> _meshes = [];
    readonly SceneObject _blocks = new("blocks");
    LandLookup? _land;

    protected TerrainSprites() => Object.AddChild(_blocks);

    public Material material { get; init; } = VegetationShaders.PlantMaterial;

    /// <summary>None for what is too small to have a shadow.</summary>
    public Material? shadowMaterial { get; init; }

    /// <summary>Side of a block, in cells.</summary>
    public int meshBlockSize { get; init; } = 10;

    /// <summary>Plants know in which district of the town they stand.</summary>
    public bool lockedCityEnabled { get; init; }

    public int vertexCount { get; private set; }

    /// <summary>Those of blocks on which anything grows.</summary>
    public IReadOnlyList<Mesh> meshes => _meshes;

    /// <summary>Something that stands on the land.</summary>
    /// <param name="Position">In this object's space.</param>
    /// <param name="Look">Its picture.</param>
    /// <param name="Size">Of a picture of 1000 pixels, in cells.</param>
    /// <param name="Animated">The wind moves it.</param>
    protected readonly record struct Instance(Vector3 Position, Sprite Look, Vector2 Size, bool Animated);

    /// <summary>The scene has its farm and its town now.</summary>
    public void OnWorldLoaded() => _land = GameScenePlayerMap.Get() == null ? null : new(lockedCityEnabled);

    public void Refresh()
    {
        Prepare();
        if (!TryFindAtlas(out var atlas))
            return;
        _materialProps.Set(MainTex, atlas);
        _materialProps.Set(LockedColor, GlobalContent.instance!.lockedCityColor);
        _materialProps.Set(VignetteColor, GlobalContent.instance!.vignetteColor);
        Forget();
        foreach (var (block, instances) in EnumerateInstances())
            if (GenerateMeshForBlock(block, instances) is { } mesh)
                Show(mesh);
    }

    /// <summary>Tints plants by where they stand.</summary>
    /// <param name="texture">None leaves them as they are.</param>
    /// <param name="place">What it covers, along x and z.</param>
    public void SetColorMask(Texture? texture, RectF place = default)
    {
        _materialProps.Set(ColorMask, texture);
        _materialProps.Set(ColorMaskPlace, texture == null ? default : new Vector4(place.Min, place.Width, place.Height));
    }

    public void SetLastDistrict(int district) => _materialProps.Set(LastDistrict, district);

    /// <summary>Which areas of the farm are open, as <see cref="ExpansionMasks"/> tells.</summary>
    public void SetExpansionMask(IReadOnlyList<float> mask) => SetMask(ExpansionMask, mask);

    /// <summary>Which areas lie in the shade.</summary>
    public void SetExpansionColoredMask(IReadOnlyList<float> mask) => SetMask(ExpansionColoredMask, mask);

    /// <summary>Where buildings leave no room.</summary>
    public void SetCover(Texture cover, RectF place)
    {
        _materialProps.Set(VegetationShaders.Cover, cover);
        _materialProps.Set(VegetationShaders.CoverPlace, new Vector4(place.Min, place.Width, place.Height));
    }

    /// <summary>Before each build.</summary>
    protected virtual void Prepare() { }

    /// <summary>All pictures that may be needed.</summary>
    protected abstract IEnumerable<Sprite?> Looks { get; }

    /// <summary>What stands on each block of ground.</summary>
    protected abstract IEnumerable<(RectF Block, IEnumerable<Instance> Instances)> EnumerateInstances();

    /// <summary>How high the middle of the blocks' meshes may lie.</summary>
    protected virtual float Height => 1;

    protected virtual bool IsUnderVignette(Vector2 point) => false;

    protected override void OnDestroy() => Forget();

    /// <summary>All pictures must lie on one page, or a block would need several draws.</summary>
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
        var (places, textures, corners, homes, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<Vector2>(), new List<Vector3>(), new List<int>());
        var reach = Vector2.Zero;
        _land?.Enter(block);
        foreach (var (position, look, size, animated) in instances)
        {
            int first = places.Count;
            Vector3 high = position with { Y = Height }, low = position with { Y = 0 };
            places.AddRange([high, high, low, low]);
            var texture = new Vector2(look.Texture.Width, look.Texture.Height);
            Vector2 from = look.Pixels.Min / texture, to = look.Pixels.Max / texture;
            textures.AddRange([from, new(to.X, from.Y), new(from.X, to.Y), to]);
            var whole = size * look.Pixels.Size * PixelSize;
            corners.AddRange([new(-whole.X / 2, 0), new(whole.X / 2, 0), new(-whole.X / 2, whole.Y), whole with { X = whole.X / 2 }]);
            reach = Vector2.Max(reach, whole);
            var point = Object.ToWorld(position).ToVector2();
            var home = new Vector3(IsUnderVignette(point) ? UnderVignette : _land?.GetDistrictId(point) ?? -1, 1 + (_land?.GetExpansionId(point) ?? -1), animated ? 1 : 0);
            homes.AddRange([home, home, home, home]);
            triangles.AddRange([first, first + 2, first + 1, first + 2, first + 3, first + 1]);
        }
        if (places.Count == 0)
            return null;
        var mesh = new Mesh($"{Object.Name} {block.X} {block.Y}");
        mesh.SetPositions(places.ToArray());
        mesh.SetUV(0, textures.ToArray());
        mesh.SetUV(1, corners.ToArray());
        mesh.SetUV(2, homes.ToArray());
        mesh.SetTriangles(triangles.ToArray());
        // The shader moves the corners away from the roots.
        mesh.Bounds = new(mesh.Bounds.Min - new Vector3(reach.X, 0, reach.X), Vector3.Max(mesh.Bounds.Max, mesh.Bounds.Min with { Y = reach.Y }) + new Vector3(reach.X, 0, reach.X));
        return mesh;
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

    void Forget()
    {
        _blocks.DestroyChildren();
        foreach (var mesh in _meshes)
            mesh.Dispose();
        _meshes.Clear();
        vertexCount = 0;
    }

    void SetMask(ShaderValueName name, IReadOnlyList<float> mask) => _materialProps.Set(name, mask.Select(element => new Vector4(element, 0, 0, 0)).ToArray());
}
