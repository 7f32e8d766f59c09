namespace Corvane.Farm;

/// <summary>Draws small objects of the terrain that have individual positions, unlike the scattered plants of <see cref="TerrainVegetation"/>.</summary>
public sealed class TerrainPointVegetation : TerrainSprites
{
    TexturePointData? _texturePointData;

    /// <summary>The kinds of objects. The points refer to them by their indices.</summary>
    public SpritesTypes[] sprites { get; init; } = [];

    /// <summary>The positions and kinds of the objects, in the format of <see cref="Farm.TexturePointData"/>. If null, this object destroys itself.</summary>
    public byte[]? DataAsset { get; init; }

    public TexturePointData TexturePointData => _texturePointData ??= new(DataAsset ?? []);

    /// <summary>The approximate bounds of all points along x and z, in whole world units, for editing tools. They always include the origin.</summary>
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
        var (low, high) = (Vector2.Zero, Vector2.Zero);
        foreach (var (point, _, _) in TexturePointData.GetCachedData())
            (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
        int x = (int)MathF.Floor(low.X), y = (int)MathF.Floor(low.Y);
        worldRect = new(x, y, (int)MathF.Ceiling(high.X - low.X), (int)MathF.Ceiling(high.Y - low.Y));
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
        // The blocks are calculated from the points, so that every point belongs to one.
        return known.GroupBy(point => GetBlock(point.Point)).Select(block => (
            new RectF(block.Key.x * meshBlockSize, block.Key.y * meshBlockSize, meshBlockSize, meshBlockSize),
            block.Select(point => CreateInstance(point.Point, sprites[point.Kind]))));
    }

    Vector2Int GetBlock(Vector2 point) => new((int)MathF.Floor(point.X / meshBlockSize), (int)MathF.Floor(point.Y / meshBlockSize));

    // Refresh is only called after all sprites have loaded.
    static Instance CreateInstance(Vector2 point, SpritesTypes kind) =>
        new(new(point.X, 0, point.Y), kind.look.Picture!, new(kind.look.scale), kind.animated);
}
