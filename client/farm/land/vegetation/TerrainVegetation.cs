using Corvane.World;

namespace Corvane.Farm;

/// <summary>Wild plants on a painted grid. None is stored: a cell lets the same ones grow each time.</summary>
public sealed partial class TerrainVegetation : TerrainSprites
{
    /// <summary>Pictures stand upright, and the camera looks down on them.</summary>
    const float Foreshortening = 1.1547f;

    /// <summary>How thick each kind grows, from 0 to 255: cell by cell along x, then z, with the kinds of a cell side by side.</summary>
    public byte[] data { get; set; } = new byte[100];

    public SpritesTypes[] sprites { get; set; } = [];

    /// <summary>Units of the world that a cell takes.</summary>
    public float worldScale { get; init; } = 1;

    /// <summary>In cells.</summary>
    public RectInt worldRect { get; set; } = new(0, 0, 10, 10);

    public float maxHeight { get; init; } = 1;

    /// <summary>What stands within is drawn as closed land, whatever district it lies in.</summary>
    public SimpleArea? vignetteArea { get; init; }

    protected override float Height => maxHeight;

    protected override IEnumerable<Sprite?> Looks => sprites.SelectMany(kind => kind.spritesDesc).Select(look => look.Picture);

    /// <summary>A kind of plant.</summary>
    public sealed class SpritesTypes
    {
        public string alias = "";
        public SpriteDescription[] spritesDesc = [];

        /// <summary>The smallest and the largest.</summary>
        public Vector2 rangeSize = Vector2.One;

        /// <summary>Plants on a cell that is full of them.</summary>
        public int count = 1;

        /// <summary>How far from its cell's first corner a plant may stand, in cells.</summary>
        public float offsetAtPosition = .5f;

        /// <summary>The wind moves it.</summary>
        public bool animated;

        public SpriteDescription GetRandomSprite(ref ScatterRandom random) => spritesDesc[random.Index(spritesDesc.Length)];

        public Vector2 GetRandomSize(ref ScatterRandom random) => random.Range(rangeSize.X, rangeSize.Y) * new Vector2(1, Foreshortening);
    }

    /// <summary>Pieces of the grid, counted from its first cell.</summary>
    public IEnumerable<(RectInt Block, int Index)> EnumerateBlocks()
    {
        int index = 0;
        for (int y = 0; y < worldRect.height; y += meshBlockSize)
            for (int x = 0; x < worldRect.width; x += meshBlockSize)
                yield return (new(x, y, Math.Min(meshBlockSize, worldRect.width - x), Math.Min(meshBlockSize, worldRect.height - y)), index++);
    }

    /// <summary>On the ground, along x and z.</summary>
    public RectF GetWorldRect() => GetWorldRect(new(0, 0, worldRect.width, worldRect.height));

    /// <param name="block">Counted from the grid's first cell.</param>
    public RectF GetWorldRect(RectInt block) =>
        new((block.x + worldRect.x) * worldScale, (block.y + worldRect.y) * worldScale, block.width * worldScale, block.height * worldScale);

    protected override void OnCreate() => UpdateResizeBuffer();

    protected override void Prepare() => UpdateResizeBuffer();

    protected override bool IsUnderVignette(Vector2 point) => vignetteArea?.IsPointIn(point) == true;

    protected override IEnumerable<(RectF Block, IEnumerable<Instance> Instances)> EnumerateInstances() =>
        EnumerateBlocks().Select(block => (GetWorldRect(block.Block).Grow(1), EnumerateTree(block.Block)));

    IEnumerable<Instance> EnumerateTree(RectInt block)
    {
        for (int y = Math.Max(0, block.y); y < Math.Min(worldRect.height, block.yMax); y++)
            for (int x = Math.Max(0, block.x); x < Math.Min(worldRect.width, block.xMax); x++)
                for (int kind = 0; kind < sprites.Length; kind++)
                    foreach (var plant in EnumerateGrassType(data[(x + y * worldRect.width) * sprites.Length + kind], x, y, sprites[kind], kind * 603253 ^ 5866489))
                        yield return plant;
    }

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
            yield return new(new(Rounded(offsetX + x + worldRect.x) * worldScale, 0, Rounded(offsetY + y + worldRect.y) * worldScale), look.Picture!, size, kind.animated);
        }

        static float Rounded(float place) => MathF.Round(place * 10000) / 10000;
    }
}
