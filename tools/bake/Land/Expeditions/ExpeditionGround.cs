using Corvane.Bake.Models;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Builds the model of an expedition's land from the letters of its map.</summary>
/// <remarks>The ground is divided into blocks, so that the game draws only those that are visible.</remarks>
sealed class ExpeditionGround
{
    /// <summary>The side length of the blocks into which the ground is divided, in squares.</summary>
    const int Block = 24;

    /// <summary>The heights of the flat layers of the ground, in squares. They differ just enough to keep each layer above the one below it.</summary>
    const float Turf = .005f, Way = .01f, Sand = .015f, Water = .028f;

    /// <summary>How far a block of the ground overlaps the next one, in squares. Otherwise the rounded positions in model files would leave gaps.</summary>
    const float Hair = .004f;

    /// <summary>The maximum distance to the shore that the water's texture coordinates store, in squares.</summary>
    const float Foam = .8f;

    readonly Kit _kit = new("expedition");
    readonly ExpeditionMap _map;
    Vector2 _corner;

    ExpeditionGround(ExpeditionMap map) => _map = map;

    /// <summary>The kind of ground for each letter of a map. The @ marks the square where the player arrives.</summary>
    public static IReadOnlyDictionary<char, Surface> Legend { get; } = new Dictionary<char, Surface>
    {
        ['.'] = Surface.Meadow,
        ['='] = Surface.Path,
        ['@'] = Surface.Meadow,
        [','] = Surface.Sand,
        ['~'] = Surface.Water,
        ['^'] = Surface.Rock,
        ['*'] = Surface.Wood,
    };

    /// <summary>Builds the model. One unit is one square, and the first square of the map is at the origin.</summary>
    /// <remarks>
    /// The map is divided into blocks, each with its own parts <c>ground</c>, <c>cliffs</c> and <c>water</c>.
    /// The game must draw <c>water</c> with its water material. The parts <c>woods</c> and <c>tree</c> sway in the wind.
    /// </remarks>
    /// <param name="readModel">Returns a finished model, or null if none has this name.</param>
    public static ModelData Build(ExpeditionMap map, Func<string, ModelData?> readModel)
    {
        var forest = new Forest(new(7), readModel, distance: 1, scatter: .45f, oaks: .08f);
        return new([
            new("land", -1, default, null, null),
            .. new ExpeditionGround(map).BuildBlocks(),
            .. forest.Plant(map.Reach, IsWood, at => ExpeditionCliffs.HeightAt(map, at))
        ], []);

        // A few trees stand on cliffs.
        bool IsWood(Vector2 at) => map[(int)MathF.Floor(at.X), (int)MathF.Floor(at.Y)] == Surface.Wood || map.Peak[at] > .2f && Spots.At(at, .7f, 26) > .64f;
    }

    IEnumerable<ModelPart> BuildBlocks()
    {
        var cliffs = new ExpeditionCliffs(_map, _kit).Build().ToLookup(piece => BlockOf(piece.At));
        using var cells = _kit.At(0, 0, 0, scale: ModelBaker.UnitsPerCell);
        for (int x = _map.Reach.x; x < _map.Reach.xMax; x += Block)
            for (int y = _map.Reach.y; y < _map.Reach.yMax; y += Block)
            {
                var block = new RectInt(x, y, Math.Min(Block, _map.Reach.xMax - x), Math.Min(Block, _map.Reach.yMax - y));
                _corner = new(x, y);
                using (_kit.Part("ground", x, 0, y))
                    AddGround(block);
                using (_kit.Part("cliffs", x, 0, y))
                {
                    foreach (var (shape, inside, _, top) in ExpeditionCliffs.Rises(_map))
                        Spread(block, at => shape[at] - inside - .04f, top, TopOfCliff);
                    using (_kit.At(-x, 0, -y))
                        foreach (var piece in cliffs[(x, y)])
                            piece.Build();
                }
                using (_kit.Part("water", x, 0, y))
                    Spread(block, at => _map.Water[at] + .06f, Water, _ => Palette.Water);
            }
        return ModelBaker.Split(_kit.Soup, _kit.Parts)
            .Select((mesh, i) => new ModelPart(_kit.Parts[i].Name, 0, ModelBaker.ToGame(_kit.Parts[i].Joint),
                _kit.Parts[i].Name == "water" ? Measured(mesh, _kit.Parts[i]) : mesh, null))
            .Where(part => part.Mesh != null);
    }

    (int, int) BlockOf(Vector2 at) =>
        (_map.Reach.x + (int)MathF.Floor((at.X - _map.Reach.x) / Block) * Block, _map.Reach.y + (int)MathF.Floor((at.Y - _map.Reach.y) / Block) * Block);

    void AddGround(RectInt block)
    {
        foreach (var square in block.Cells)
        {
            var middle = new Vector2(square.x + .5f, square.y + .5f);
            // The ground isn't visible under deep water and inside cliffs.
            if (_map.Water[middle] < 1.3f && _map.Rock[middle] < 1.3f)
                Add(Whole(square, block), 0, at => Grass(at, (square.x + square.y & 1) == 0));
        }
        Spread(block, at => MathF.Max(Shore(at), Path(at)) + .07f, Turf, at => ((Paint)0x6C9C45) * Light(at));
        Spread(block, Path, Way, at => ((Paint)0xE0CA98).Mix(0xCFB684, .7f * Spots.At(at, 1.6f, 21)) * Light(at));
        Spread(block, Shore, Sand, at => ((Paint)0xF2DEA8).Mix(0xDDC48C, Math.Clamp(1 + _map.Water[at] * 4, 0, 1)) * Light(at));
    }

    /// <summary>Returns a positive value where there is sand. All water has a sandy shore of varying width.</summary>
    float Shore(Vector2 at) => Joined(_map.Water[at] + .26f + .22f * Spots.At(at, 2.6f, 22), _map.Sand[at]);

    /// <summary>Returns a positive value where there is a path. The edges of paths are uneven and don't follow the squares.</summary>
    float Path(Vector2 at) => Joined(_map.Path[at] + .22f * Spots.At(at, .8f, 27) - .01f, _map.Water[at] - .2f);

    /// <summary>Combines the distances to two areas in such a way that areas close to each other merge.</summary>
    static float Joined(float a, float b)
    {
        const float near = 1.1f;
        float both = MathF.Max(near - MathF.Abs(a - b), 0);
        return MathF.Max(a, b) + both * both / near / 4;
    }

    /// <summary>Returns the colour of grass. Every second square is slightly lighter, so that players can count squares.</summary>
    Paint Grass(Vector2 at, bool isLight) => (isLight ? (Paint)0x86B858 : 0x7DAF51).Mix(0x9CC25C, .45f * Spots.At(at, 6, 23)) * Light(at);

    Paint TopOfCliff(Vector2 at) => ((Paint)0x83B154).Mix(0x9FC65E, Spots.At(at, 2, 24)) * (1 - .12f * Math.Clamp(1 - MathF.Abs(_map.Peak[at]) * 1.8f, 0, 1));

    /// <summary>Returns the brightness of the ground. It is lower under trees and at the foot of cliffs.</summary>
    float Light(Vector2 at) => 1 - .16f * Math.Clamp(1.2f + _map.Wood[at] * 1.2f, 0, 1) - .12f * Math.Clamp(1 + _map.Rock[at] * 1.6f, 0, 1);

    /// <summary>Adds a flat layer that covers all points of a block where a function returns a positive value.</summary>
    void Spread(RectInt block, Func<Vector2, float> value, float height, Func<Vector2, Paint> paint)
    {
        const int steps = Shape.Steps;
        var known = new float[steps + 1, steps + 1];
        foreach (var square in block.Cells)
        {
            var low = new Vector2(square.x, square.y);
            var (least, most) = (float.MaxValue, float.MinValue);
            for (int x = 0; x <= steps; x++)
                for (int y = 0; y <= steps; y++)
                {
                    known[x, y] = value(low + new Vector2(x, y) / steps);
                    (least, most) = (MathF.Min(least, known[x, y]), MathF.Max(most, known[x, y]));
                }
            if (most <= 0)
                continue;
            if (least > 0)
            {
                Add(Whole(square, block), height, paint);
                continue;
            }
            for (int x = 0; x < steps; x++)
                for (int y = 0; y < steps; y++)
                    Add(Cut([
                        (low + new Vector2(x, y) / steps, known[x, y]),
                        (low + new Vector2(x + 1, y) / steps, known[x + 1, y]),
                        (low + new Vector2(x + 1, y + 1) / steps, known[x + 1, y + 1]),
                        (low + new Vector2(x, y + 1) / steps, known[x, y + 1])
                    ]), height, paint);
        }
    }

    /// <summary>Returns the outline of a square. At the edge of a block it extends a little farther, to overlap the next block.</summary>
    static Vector2[] Whole(Vector2Int square, RectInt block)
    {
        float right = square.x + 1 + (square.x + 1 == block.xMax ? Hair : 0), bottom = square.y + 1 + (square.y + 1 == block.yMax ? Hair : 0);
        return [new(square.x, square.y), new(right, square.y), new(right, bottom), new(square.x, bottom)];
    }

    /// <summary>Returns the outline of the area in which a value is positive, within a small square.</summary>
    /// <param name="corners">The corners of the square, each with the value there.</param>
    static Vector2[] Cut(ReadOnlySpan<(Vector2 At, float Value)> corners)
    {
        var left = new List<Vector2>();
        for (int i = 0; i < corners.Length; i++)
        {
            var (from, to) = (corners[i], corners[(i + 1) % corners.Length]);
            if (from.Value > 0)
                left.Add(from.At);
            if (from.Value > 0 != to.Value > 0)
                left.Add(Vector2.Lerp(from.At, to.At, from.Value / (from.Value - to.Value)));
        }
        return [.. left];
    }

    /// <summary>Adds a flat face. Each of its corners has the colour of the ground at that point.</summary>
    void Add(ReadOnlySpan<Vector2> outline, float height, Func<Vector2, Paint> paint)
    {
        if (outline.Length < 3)
            return;
        int first = _kit.Soup.Paints.Count;
        Span<Vector3> corners = stackalloc Vector3[outline.Length];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = new(outline[i].X - _corner.X, height, outline[i].Y - _corner.Y);
        _kit.Face(new(0, -99, 0), default, corners);
        for (int i = first; i < _kit.Soup.Paints.Count; i++)
            _kit.Soup.Paints[i] = paint(new Vector2(_kit.Soup.Positions[i].X, _kit.Soup.Positions[i].Z) / ModelBaker.UnitsPerCell);
    }

    /// <summary>Stores the distance to the shore in the water's texture coordinates. The game's foam depends on the map of the shores instead.</summary>
    MeshData? Measured(MeshData? mesh, KitPart part) => mesh == null ? null : mesh with
    {
        UV = [.. mesh.Positions
            .Select(at => at + ModelBaker.ToGame(part.Joint))
            .Select(at => new Vector2(Math.Clamp(_map.Water[new(at.X, -at.Z)], 0, Foam), 0))]
    };
}
