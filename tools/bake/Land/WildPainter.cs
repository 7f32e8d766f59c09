using System.Buffers.Binary;

namespace Corvane.Bake.Land;

/// <summary>Distributes grass, flowers and undergrowth in patches, and pebbles, shells and lilies along shores, away from streets and buildings.</summary>
/// <param name="land">The design data of the land.</param>
/// <param name="map">The kinds of ground.</param>
/// <param name="farm">The areas of the farm.</param>
/// <param name="lots">The town's lots, each with its width.</param>
sealed class WildPainter(LandData land, LandMap map, HomeSceneData farm, IReadOnlyList<(Vector2 Middle, float Width)> lots)
{
    /// <summary>How far plants grow outside <see cref="LandData.viewArea"/>, in cells. Only corners of the widest view show land farther away.</summary>
    const int Beyond = 14;

    /// <summary>The minimum distance between plants and the middle of a street, in cells.</summary>
    const float StreetSide = 1.15f;

    /// <summary>The indexes of these objects in <see cref="Shore"/>.</summary>
    const int Pebbles = 0, Shells = 1, Lilies = 2;

    readonly Random _random = new(5);

    /// <summary>The kinds of grass: pictures, range of sizes, and number of plants in a cell with the highest density.</summary>
    public static IReadOnlyList<(string Alias, string[] Looks, float Smallest, float Largest, int Count, bool Animated)> Grass { get; } =
        [("tufts", ["wildGrass1", "wildGrass2", "wildGrass3"], .75f, 1.1f, 3, false), ("stalks", ["wildStalks1", "wildStalks2"], .6f, 1, 3, true)];

    /// <summary>The kinds of flowers: pictures, range of sizes, and number of plants in a cell with the highest density.</summary>
    public static IReadOnlyList<(string Alias, string[] Looks, float Smallest, float Largest, int Count, bool Animated)> Flowers { get; } =
        [("light", ["wildDaisy", "wildButtercup"], .7f, 1, 3, false), ("bright", ["wildPoppy", "wildBell"], .7f, 1, 3, false)];

    /// <summary>The kinds of undergrowth: pictures, range of sizes, and number of plants in a cell with the highest density.</summary>
    public static IReadOnlyList<(string Alias, string[] Looks, float Smallest, float Largest, int Count, bool Animated)> Undergrowth { get; } =
        [("ferns", ["wildFern"], .6f, 1, 2, true), ("young", ["wildSapling", "wildShrub"], .6f, 1, 1, true), ("mushrooms", ["wildMushroom"], .6f, 1, 2, true)];

    /// <summary>The kinds of small objects along the shores. Each object stores the index of its kind.</summary>
    public static IReadOnlyList<(string Alias, string Look, float Size)> Shore { get; } =
    [
        ("pebbles", "wildPebbles", 1),
        ("shells", "wildShells", .8f),
        ("lilies", "wildLily", 1.3f)
    ];

    /// <summary>The cells of the town's footpaths, where nothing grows.</summary>
    readonly HashSet<Vector2Int> _paths = [.. land.blockMap.Cells.Select(tile => tile.Cell).Where(cell => !farm.fullSize.Contains(cell))];

    RectInt Area => new(land.viewArea.x - Beyond, land.viewArea.y - Beyond, land.viewArea.width + 2 * Beyond, land.viewArea.height + 2 * Beyond);

    public Painting PaintGrass() => Paint(Grass.Count, (at, isWild) =>
    {
        float patch = Spots.At(at, 5, 1);
        return isWild ? [.2f + .4f * patch, Thick(patch, .5f) * .75f] : [.45f * Thick(patch, .45f), 0];
    });

    public Painting PaintFlowers() => Paint(Flowers.Count, (at, isWild) =>
    {
        float patch = Spots.At(at, 3.5f, 2), other = Spots.At(at, 4, 3);
        float much = map.Is(LandData.GroundKind.Meadow, at) ? .75f : isWild ? .5f : .28f;
        return [Thick(patch, .62f) * much, Thick(other, .66f) * much];
    });

    public Painting PaintUndergrowth() => Paint(Undergrowth.Count, (at, isWild) =>
    {
        bool isForest = map.Is(LandData.GroundKind.Forest, at);
        if (!isWild && !isForest)
            return [0, 0, 0];
        float patch = Spots.At(at, 3, 4);
        return [Thick(patch, .56f) * .7f, Thick(Spots.At(at, 4, 5), .68f) * .6f, Thick(Spots.At(at, 2, 6), .72f) * .8f];
    });

    /// <summary>Returns pebbles, shells and lilies in the game's format: x, z and the kind of each.</summary>
    public byte[] LayShores()
    {
        var points = new List<byte>();
        foreach (var (outline, shore) in map.Waters)
        {
            Strew(Outline.Grown(outline, shore * .45f), shore * .3f, 1.1f, () => _random.NextSingle() < .72f ? Pebbles : Shells);
            // Lilies grow in groups, a little away from the shore.
            Strew(Outline.Grown(outline, -1.1f), .5f, 2.2f, () => Lilies, at => Spots.At(at, 7, 7) > .66f && map.IsUnderWater(at) && !IsTaken(at, .8f));
        }
        return [.. points];

        void Strew(Vector2[] line, float aside, float distance, Func<int> kind, Func<Vector2, bool>? isFit = null)
        {
            for (int i = 0; i < line.Length; i++)
            {
                Vector2 from = line[i], edge = line[(i + 1) % line.Length] - from;
                int count = (int)(edge.Length() / distance + _random.NextSingle());
                for (int n = 0; n < count; n++)
                {
                    var at = from + edge * _random.NextSingle() + new Vector2(_random.NextSingle() - .5f, _random.NextSingle() - .5f) * 2 * aside;
                    if (isFit?.Invoke(at) ?? !map.IsUnderWater(at) && !IsTaken(at, .3f))
                        Add(at, kind());
                }
            }
        }

        void Add(Vector2 at, int kind)
        {
            Span<byte> point = stackalloc byte[9];
            BinaryPrimitives.WriteSingleLittleEndian(point, at.X);
            BinaryPrimitives.WriteSingleLittleEndian(point[4..], -at.Y);
            point[8] = (byte)kind;
            points.AddRange(point);
        }
    }

    Painting Paint(int kinds, Func<Vector2, bool, float[]> thickness)
    {
        var painting = new Painting(Area, kinds);
        for (int x = Area.x; x < Area.xMax; x++)
            for (int y = Area.y; y < Area.yMax; y++)
            {
                var at = new Vector2(x, y);
                if (_paths.Contains(new(x, y)) || _paths.Contains(new(x - 1, y)) || _paths.Contains(new(x, y - 1)) || _paths.Contains(new(x - 1, y - 1)))
                    continue;
                bool isWild = farm.expansions.Any(area => Contains(area.rect, at));
                // Nothing grows between the areas of the farm, because there are paths.
                if (!isWild && Contains(farm.fullSize, at)
                    || IsTaken(at, .5f)
                    || map.Waters.Any(water => Outline.Contains(Outline.Grown(water.Outline, water.Shore + .3f), at)))
                    continue;
                float[] values = thickness(at, isWild);
                for (int kind = 0; kind < kinds; kind++)
                    painting[x, y, kind] = (byte)(255 * Math.Clamp(values[kind], 0, 1));
            }
        return painting;
    }

    static bool Contains(RectInt area, Vector2 at) => at.X > area.x && at.X < area.xMax && at.Y > area.y && at.Y < area.yMax;

    /// <summary>Whether a point is too close to a building, a street, paving or a cliff.</summary>
    bool IsTaken(Vector2 at, float room) =>
        lots.Any(lot => MathF.Max(MathF.Abs(at.X - lot.Middle.X), MathF.Abs(at.Y - lot.Middle.Y)) < lot.Width / 2 + room)
        || map.HeightAt(at) > 0
        || map.IsCliffSide(at)
        || map.DistanceToStreet(at) < StreetSide + room
        || land.ground.Any(patch => patch.kind == LandData.GroundKind.Paving && Outline.Contains(Outline.Grown(patch.outline, room), at));

    /// <summary>Converts a value of the random pattern to a density of plants, from 0 to 1.</summary>
    /// <param name="from">The limit below which nothing grows.</param>
    static float Thick(float patch, float from) => Math.Clamp((patch - from) / (1 - from) * 1.6f, 0, 1);
}
