using System.Buffers.Binary;

namespace Corvane.Bake.Land;

/// <summary>Distributes plants, pebbles and shells over an expedition's ground. Also creates the shore map, with the distances to the shore.</summary>
/// <remarks>All plants and objects are low, so that squares look free after players have cleared the obstacles.</remarks>
sealed class ExpeditionPlants(ExpeditionMap map)
{
    /// <summary>The width and the height of the map with the distances to the shore, in pixels.</summary>
    const int Side = 256;

    /// <summary>The largest distance to the shore that the map can store, in squares. It must match the constant in the game's <c>WaterShaders</c>.</summary>
    const float Reach = 3;

    /// <summary>The indexes of these objects in <see cref="WildPainter.Shore"/>.</summary>
    const int Pebbles = 0, Shells = 1, Lilies = 2;

    readonly Random _random = new(9);

    /// <summary>Returns the plants, the small objects and the shore map in the format of the game's class <c>Landscape</c>.</summary>
    public object ToData() => new
    {
        grass = LandscapeStep.Vegetation(Paint(2, at => [.5f * Thick(at, 5, 1, .4f), .3f * Thick(at, 3, 2, .6f)]), WildPainter.Grass),
        flowers = LandscapeStep.Vegetation(Paint(2, at => [.6f * Thick(at, 3.5f, 3, .6f), .6f * Thick(at, 4, 4, .66f)]), WildPainter.Flowers),
        trees = LandscapeStep.Vegetation(
            Paint(3, at => map.Wood[at] < -1.1f ? [0, 0, 0] : [.8f * Thick(at, 3, 5, .35f), 0, .6f * Thick(at, 2, 6, .6f)]),
            WildPainter.Undergrowth),
        points = Strew(),
        pointTypes = WildPainter.Shore.Select(kind => new { alias = kind.Alias, look = LandscapeStep.Look(kind.Look, kind.Size) }),
        water = new
        {
            area = new { map.Reach.x, y = -map.Reach.yMax, map.Reach.width, map.Reach.height },
            side = Side,
            full = PaintShores(),
            low = Array.Empty<byte>(),
            puddles = Array.Empty<byte>(),
            outlines = Array.Empty<object>(),
            currents = Array.Empty<object>(),
        },
        cliffs = Array.Empty<object>(),
        obstacles = new Painting(default, 0).ToData(),
        obstacleTypes = Array.Empty<object>(),
    };

    Painting Paint(int kinds, Func<Vector2, float[]> thickness)
    {
        var painting = new Painting(map.Reach, kinds);
        foreach (var cell in map.Reach.Cells)
        {
            var at = new Vector2(cell.x, cell.y);
            if (MathF.Max(map.Water[at] + .3f, MathF.Max(map.Path[at], map.Sand[at])) > -.55f
                || map.Rock[at] > -.4f
                || map.Wood[at] > .6f
                || map.IsBuilt(cell.x, cell.y))
                continue;
            float[] values = thickness(at);
            for (int kind = 0; kind < kinds; kind++)
                painting[cell.x, cell.y, kind] = (byte)(255 * Math.Clamp(values[kind], 0, 1));
        }
        return painting;
    }

    /// <summary>Returns the density of plants at a point, from 0 to 1. They grow only where a random pattern exceeds a limit.</summary>
    /// <param name="size">The size of the pattern's spots, in squares.</param>
    /// <param name="seed">Selects the random pattern.</param>
    /// <param name="from">The limit, from 0 to 1. A higher one leaves fewer and smaller patches.</param>
    static float Thick(Vector2 at, float size, int seed, float from) => Math.Clamp((Spots.At(at, size, seed) - from) / (1 - from) * 1.6f, 0, 1);

    /// <summary>Returns a map of the distances to the shore, with one byte for each pixel: 128 on the shore, more on the water, less on land.</summary>
    byte[] PaintShores() => [.. Enumerable.Range(0, Side * Side).AsParallel().AsOrdered().Select(i =>
    {
        var at = new Vector2(map.Reach.x + (i % Side + .5f) * map.Reach.width / Side, map.Reach.yMax - (i / Side + .5f) * map.Reach.height / Side);
        return (byte)Math.Clamp(128 + 127 * map.Water[at] / Reach, 0, 255);
    })];

    /// <summary>Scatters pebbles and shells along shores and paths, and lilies on the water. Returns x, z and the kind of each in the game's format.</summary>
    byte[] Strew()
    {
        var points = new List<byte>();
        foreach (var square in map.Reach.Cells)
            for (int tries = 0; tries < 3; tries++)
            {
                var at = new Vector2(square.x + _random.NextSingle(), square.y + _random.NextSingle());
                float water = map.Water[at], chance = _random.NextSingle();
                if (map.Rock[at] > -.3f || map.Wood[at] > -.2f)
                    continue;
                if (water is > -.4f and < -.12f)
                    Add(at, chance < .72f ? Pebbles : Shells);
                else if (water < -.5f && MathF.Max(map.Path[at], map.Sand[at]) > .2f && chance < .22f)
                    Add(at, Pebbles);
                else if (water is > .55f and < 1.3f && chance < .5f && Spots.At(at, 5, 7) > .66f)
                    Add(at, Lilies);
            }
        return [.. points];

        void Add(Vector2 at, int kind)
        {
            Span<byte> point = stackalloc byte[9];
            BinaryPrimitives.WriteSingleLittleEndian(point, at.X);
            BinaryPrimitives.WriteSingleLittleEndian(point[4..], -at.Y);
            point[8] = (byte)kind;
            points.AddRange(point);
        }
    }
}
