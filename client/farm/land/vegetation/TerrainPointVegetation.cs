namespace Corvane.Farm;

/// <summary>Draws small objects on the ground, such as shells and water lilies. Each of them has a stored position.</summary>
/// <remarks><see cref="TerrainVegetation"/> draws the other wild plants, which are scattered at random.</remarks>
public sealed class TerrainPointVegetation : TerrainSprites
{
    /// <summary>The kinds of objects. The points refer to them by their indices.</summary>
    public SpritesTypes[] sprites { get; init; } = [];

    /// <summary>The positions and kinds of the objects, in the format of <see cref="Farm.TexturePointData"/>. Without them, this object is destroyed.</summary>
    public byte[]? DataAsset { get; init; }

    /// <summary>The points of <see cref="DataAsset"/>. They never change.</summary>
    public TexturePointData TexturePointData => field ??= new(DataAsset ?? []);

    /// <summary>A rectangle around the origin and the points, for tools that edit the land. It is rounded, so points can lie just outside.</summary>
    public RectInt worldRect { get; private set; }

    protected override IEnumerable<Sprite?> Looks => sprites.Select(kind => kind.look.Picture);

    public void UpdateWorldRect()
    {
        Vector2[] points = [Vector2.Zero, .. TexturePointData.GetCachedData().Select(entry => entry.Point)];
        Vector2 low = points.Aggregate(Vector2.Min), size = points.Aggregate(Vector2.Max) - low;
        worldRect = new((int)MathF.Floor(low.X), (int)MathF.Floor(low.Y), (int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
    }

    /// <summary>Only generates the meshes again. Tools that edit the land can clear other vegetation, but these points can't be deleted.</summary>
    public void Clear() => Refresh();

    protected override void OnCreate()
    {
        if (DataAsset == null)
            Object.Destroy();
    }

    protected override void Prepare() => UpdateWorldRect();

    protected override IEnumerable<(RectF Block, IEnumerable<Instance> Instances)> EnumerateInstances()
    {
        var points = TexturePointData.GetCachedData();
        var known = points.Where(entry => entry.Kind < sprites.Length).ToList();
        if (known.Count < points.Length)
            Log.Error($"{points.Length - known.Count} points of the terrain have an unknown kind and are ignored.", this);
        return known
            .GroupBy(entry => GetBlock(entry.Point), entry => CreateInstance(entry.Point, sprites[entry.Kind]))
            .Select(block => (block.Key, block.AsEnumerable()));
    }

    static Instance CreateInstance(Vector2 point, SpritesTypes kind) =>
        new(new(point.X, 0, point.Y), kind.look.Picture!, new(kind.look.scale), kind.animated);

    /// <summary>Returns the block to which a point belongs. The blocks continue in all directions, so that every point belongs to one.</summary>
    RectF GetBlock(Vector2 point)
    {
        float x = MathF.Floor(point.X / meshBlockSize) * meshBlockSize, y = MathF.Floor(point.Y / meshBlockSize) * meshBlockSize;
        return new(x, y, meshBlockSize, meshBlockSize);
    }

    /// <summary>A kind of small object. All objects of a kind have the same sprite.</summary>
    public sealed class SpritesTypes
    {
        public string alias = "";
        public required SpriteDescription look;

        /// <summary>Whether the object moves in the wind.</summary>
        public bool animated;
    }
}
