using Corvane.World;

namespace Corvane.Farm;

// Places the plants. Their positions aren't stored: random numbers with a fixed seed always give the same ones. All plants would move if the seed, the
// order of the random numbers or the rounding changed.
public sealed partial class TerrainVegetation
{
    /// <summary>The factor by which plants are drawn taller, because the camera looks down on their upright sprites.</summary>
    const float Foreshortening = 1.1547f;

    /// <summary>A kind of plant, which can have several sprites.</summary>
    public sealed class SpritesTypes
    {
        public string alias = "";
        public SpriteDescription[] spritesDesc = [];

        /// <summary>The smallest and the largest scale of a plant.</summary>
        public Vector2 rangeSize = Vector2.One;

        /// <summary>The number of plants in a cell with the maximum density.</summary>
        public int count = 1;

        /// <summary>The maximum offset of a plant from the origin of its cell along each axis, in cells. The sign doesn't matter.</summary>
        public float offsetAtPosition = .5f;

        /// <summary>Whether the plant moves in the wind.</summary>
        public bool animated;

        public SpriteDescription GetRandomSprite(ref ScatterRandom random) => spritesDesc[random.Index(spritesDesc.Length)];

        public Vector2 GetRandomSize(ref ScatterRandom random) => random.Range(rangeSize.X, rangeSize.Y) * new Vector2(1, Foreshortening);
    }

    /// <summary>Returns the plants of all kinds in a block of the grid.</summary>
    IEnumerable<Instance> EnumerateTree(RectInt block)
    {
        for (int y = block.y; y < block.yMax; y++)
            for (int x = block.x; x < block.xMax; x++)
                for (int kind = 0; kind < sprites.Length; kind++)
                {
                    byte density = data[(x + y * worldRect.width) * sprites.Length + kind];
                    foreach (var plant in EnumerateGrassType(density, x, y, sprites[kind], seed: kind * 603253 ^ 5866489))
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
