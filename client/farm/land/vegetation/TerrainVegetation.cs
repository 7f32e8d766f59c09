using Corvane.World;

namespace Corvane.Farm;

/// <summary>Draws wild plants from a grid of densities. Their positions aren't stored: random numbers with a fixed seed always give the same ones.</summary>
public sealed partial class TerrainVegetation : TerrainSprites
{
    /// <summary>The factor by which plants are drawn taller, because the camera looks down on their upright sprites.</summary>
    const float Foreshortening = 1.1547f;

    /// <summary>The density of each kind of plant in each cell, from 0 to 255: cell by cell along x, then z, with one byte for each kind.</summary>
    public byte[] data { get; set; } = new byte[100];

    public SpritesTypes[] sprites { get; set; } = [];

    /// <summary>The side length of a cell, in world units.</summary>
    public float worldScale { get; init; } = 1;

    /// <summary>The area of the grid, in cells.</summary>
    public RectInt worldRect { get; set; } = new(0, 0, 10, 10);

    /// <inheritdoc cref="Height"/>
    public float maxHeight { get; init; } = 1;

    /// <summary>The area in which plants aren't darkened by locked districts of the town, or null.</summary>
    public SimpleArea? vignetteArea { get; init; }

    protected override float Height => maxHeight;

    protected override IEnumerable<Sprite?> Looks => sprites.SelectMany(kind => kind.spritesDesc).Select(look => look.Picture);

    /// <summary>A kind of plant, which can have several sprites.</summary>
    public sealed class SpritesTypes
    {
        public string alias = "";
        public SpriteDescription[] spritesDesc = [];

        /// <summary>The smallest and the largest scale of a plant.</summary>
        public Vector2 rangeSize = Vector2.One;

        /// <summary>The number of plants in a cell with the maximum density.</summary>
        public int count = 1;

        /// <summary>The maximum offset of a plant from the origin of its cell along each axis, in cells.</summary>
        public float offsetAtPosition = .5f;

        /// <summary>Whether the plant moves in the wind.</summary>
        public bool animated;

        public SpriteDescription GetRandomSprite(ref ScatterRandom random) => spritesDesc[random.Index(spritesDesc.Length)];

        public Vector2 GetRandomSize(ref ScatterRandom random) => random.Range(rangeSize.X, rangeSize.Y) * new Vector2(1, Foreshortening);
    }

    /// <summary>Returns the blocks into which the grid is divided, relative to its first cell.</summary>
    public IEnumerable<(RectInt Block, int Index)> EnumerateBlocks()
    {
        int index = 0;
        for (int y = 0; y < worldRect.height; y += meshBlockSize)
            for (int x = 0; x < worldRect.width; x += meshBlockSize)
                yield return (new(x, y, Math.Min(meshBlockSize, worldRect.width - x), Math.Min(meshBlockSize, worldRect.height - y)), index++);
    }

    /// <summary>Returns the area of the whole grid, in world units along x and z.</summary>
    public RectF GetWorldRect() => GetWorldRect(new(0, 0, worldRect.width, worldRect.height));

    /// <summary>Returns the area of a block, in world units along x and z.</summary>
    /// <param name="block">The block, relative to the first cell of the grid.</param>
    public RectF GetWorldRect(RectInt block) =>
        new((block.x + worldRect.x) * worldScale, (block.y + worldRect.y) * worldScale, block.width * worldScale, block.height * worldScale);

    protected override void OnCreate() => UpdateResizeBuffer();

    protected override void Prepare() => UpdateResizeBuffer();

    /// <summary>Returns whether a plant is in the <see cref="vignetteArea"/>, so that locked districts of the town don't darken it.</summary>
    protected override bool IsUnderVignette(Vector2 point) => vignetteArea?.IsPointIn(point) == true;

    protected override IEnumerable<(RectF Block, IEnumerable<Instance> Instances)> EnumerateInstances() =>
        EnumerateBlocks().Select(block => (GetWorldRect(block.Block).Grow(1), EnumerateTree(block.Block)));

    /// <summary>Returns all plants in a block of the grid.</summary>
    IEnumerable<Instance> EnumerateTree(RectInt block)
    {
        for (int y = block.y; y < block.yMax; y++)
            for (int x = block.x; x < block.xMax; x++)
                for (int kind = 0; kind < sprites.Length; kind++)
                {
                    // All plants would move if the seed, the rounding or the order of the random numbers changed.
                    int seed = kind * 603253 ^ 5866489;
                    byte density = data[(x + y * worldRect.width) * sprites.Length + kind];
                    foreach (var plant in EnumerateGrassType(density, x, y, sprites[kind], seed))
                        yield return plant;
                }
    }

    /// <summary>Returns the plants of one kind in one cell.</summary>
    IEnumerable<Instance> EnumerateGrassType(byte density, int x, int y, SpritesTypes kind, int seed)
    {
        if (density == 0)
            yield break;
        var random = new ScatterRandom(density, x, y, seed);
        int plants = (int)MathF.Round(kind.count * density / 255f);
        float reach = MathF.Abs(kind.offsetAtPosition);
        for (int i = 0; i < plants; i++)
        {
            float offsetX = random.Range(-reach, reach), offsetY = random.Range(-reach, reach);
            var look = kind.GetRandomSprite(ref random);
            var size = kind.GetRandomSize(ref random) * look.scale;
            var position = new Vector3(Rounded(offsetX + x + worldRect.x), 0, Rounded(offsetY + y + worldRect.y)) * worldScale;
            yield return new(position, look.Picture!, size, kind.animated);
        }

        static float Rounded(float coordinate) => MathF.Round(coordinate * 10000) / 10000;
    }
}
