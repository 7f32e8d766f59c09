namespace Corvane.Farm;

/// <summary>Draws small objects of the terrain that have individual positions, unlike the scattered plants of <see cref="TerrainVegetation"/>.</summary>
public sealed class TerrainPointVegetation : TerrainSprites
{
    /// <summary>The kinds of objects. The points refer to them by their indices.</summary>
    public SpritesTypes[] sprites { get; init; } = [];

    /// <summary>The positions and kinds of the objects, in the format of <see cref="Farm.TexturePointData"/>. Null if there are none.</summary>
    public byte[]? DataAsset { get; init; }

    public TexturePointData TexturePointData => field ??= new(DataAsset ?? []);

    /// <summary>The area of all points and the origin along x and z, in whole world units. Only editing tools use it.</summary>
    /// <remarks>The corner is rounded down and the size is rounded up, so the last points can be up to one unit outside.</remarks>
    public RectInt worldRect { get; private set; }

    protected override IEnumerable<Sprite?> Looks => sprites.Select(kind => kind.look.Picture);

    /// <summary>A kind of small object. All objects of a kind have the same sprite.</summary>
    public sealed class SpritesTypes
    {
        public string alias = "";
        public required SpriteDescription look;

        /// <summary>Whether the object moves in the wind.</summary>
        public bool animated;
    }

    /// <summary>Only generates the meshes again. Unlike in <see cref="TerrainVegetation"/>, there is no painted data to delete.</summary>
    public void Clear() => Refresh();

    public void UpdateWorldRect()
    {
        var points = TexturePointData.GetCachedData().Select(entry => entry.Point).Prepend(Vector2.Zero).ToList();
        Vector2 low = points.Aggregate(Vector2.Min), size = points.Aggregate(Vector2.Max) - low;
        worldRect = new((int)MathF.Floor(low.X), (int)MathF.Floor(low.Y), (int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
    }

    protected override void OnCreate()
    {
        if (DataAsset == null)
            Object.Destroy();
    }

    protected override void Prepare() => UpdateWorldRect();

    protected override IEnumerable<(RectF Block, IEnumerable<Instance> Instances)> EnumerateInstances()
    {
        var points = TexturePointData.GetCachedData();
        var known = points.Where(point => point.Kind < sprites.Length).ToList();
        if (known.Count < points.Length)
            Log.Error($"{points.Length - known.Count} points of the terrain have an unknown kind and are ignored.", this);
        return known
            .GroupBy(point => GetBlock(point.Point), point => CreateInstance(point.Point, sprites[point.Kind]))
            .Select(block => (block.Key, block.AsEnumerable()));
    }

    /// <summary>Returns the block to which a point belongs. The blocks continue in all directions, so that every point belongs to one.</summary>
    RectF GetBlock(Vector2 point) => new(
        MathF.Floor(point.X / meshBlockSize) * meshBlockSize, MathF.Floor(point.Y / meshBlockSize) * meshBlockSize, meshBlockSize, meshBlockSize);

    // Refresh is only called after all sprites have loaded.
    static Instance CreateInstance(Vector2 point, SpritesTypes kind) =>
        new(new(point.X, 0, point.Y), kind.look.Picture!, new(kind.look.scale), kind.animated);
}
