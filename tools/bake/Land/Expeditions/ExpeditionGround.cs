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
    const float TurfHeight = .005f, PathHeight = .01f, SandHeight = .015f, WaterHeight = .028f;

    /// <summary>How far a block of the ground overlaps the next one, in squares. Otherwise the rounded positions in model files would leave gaps.</summary>
    const float Overlap = .004f;

    /// <summary>The maximum distance to the shore that the water's texture coordinates store, in squares.</summary>
    const float FoamReach = .8f;

    /// <summary>How far inside water or rock the ground still has to be built, in squares. Farther from their border, they hide it.</summary>
    const float HiddenFrom = 1.3f;

    /// <summary>The seeds for <see cref="Spots"/>. Each selects another pattern.</summary>
    const int PathSeed = 21, ShoreSeed = 22, GrassSeed = 23, CliffSeed = 24, TreeSeed = 26, PathEdgeSeed = 27;

    readonly Kit _kit = new("expedition");
    readonly ExpeditionMap _map;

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
        bool IsWood(Vector2 at) =>
            map[(int)MathF.Floor(at.X), (int)MathF.Floor(at.Y)] == Surface.Wood
            || map.Peak[at] > .2f && Spots.At(at, .7f, TreeSeed) > .64f;
    }

    /// <summary>Builds the parts of all blocks. Parts without triangles are left out.</summary>
    IEnumerable<ModelPart> BuildBlocks()
    {
        var cliffs = new ExpeditionCliffs(_map, _kit).Build().ToLookup(piece => GetBlockCorner(piece.At));
        using (_kit.At(0, 0, 0, scale: ModelBaker.UnitsPerCell))
            for (int x = _map.Reach.x; x < _map.Reach.xMax; x += Block)
                for (int y = _map.Reach.y; y < _map.Reach.yMax; y += Block)
                {
                    var block = new RectInt(x, y, Math.Min(Block, _map.Reach.xMax - x), Math.Min(Block, _map.Reach.yMax - y));
                    using (_kit.Part("ground", x, 0, y))
                        AddGround(block);
                    using (_kit.Part("cliffs", x, 0, y))
                        AddCliffs(block, cliffs[(x, y)]);
                    using (_kit.Part("water", x, 0, y))
                        Spread(block, at => _map.Water[at] + .06f, WaterHeight, _ => Palette.Water);
                }
        return _kit.Parts.Zip(ModelBaker.Split(_kit.Soup, _kit.Parts))
            .Where(part => part.Second != null)
            .Select(part => CreatePart(part.First, part.Second!));
    }

    /// <summary>Returns the first square of the block that contains a point.</summary>
    (int X, int Y) GetBlockCorner(Vector2 at)
    {
        return (Start(at.X, _map.Reach.x), Start(at.Y, _map.Reach.y));

        static int Start(float at, int first) => first + (int)MathF.Floor((at - first) / Block) * Block;
    }

    void AddGround(RectInt block)
    {
        foreach (var square in block.Cells)
        {
            var middle = new Vector2(square.x + .5f, square.y + .5f);
            bool isLight = (square.x + square.y & 1) == 0;
            if (_map.Water[middle] < HiddenFrom && _map.Rock[middle] < HiddenFrom)
                Add(block, GetOutline(square, block), 0, at => GetGrass(at, isLight));
        }
        // A dark edge of turf surrounds paths and shores.
        Spread(block, at => MathF.Max(GetShore(at), GetPath(at)) + .07f, TurfHeight, at => ((Paint)0x6C9C45) * GetLight(at));
        Spread(block, GetPath, PathHeight, at => ((Paint)0xE0CA98).Mix(0xCFB684, .7f * Spots.At(at, 1.6f, PathSeed)) * GetLight(at));
        // Sand is darker near the water, where it is wet.
        Spread(block, GetShore, SandHeight, at => ((Paint)0xF2DEA8).Mix(0xDDC48C, Math.Clamp(1 + _map.Water[at] * 4, 0, 1)) * GetLight(at));
    }

    /// <summary>Adds the grass on top of the cliffs, and the rocks around them.</summary>
    void AddCliffs(RectInt block, IEnumerable<ExpeditionCliffs.Piece> pieces)
    {
        foreach (var (shape, inside, _, top) in ExpeditionCliffs.Rises(_map))
            Spread(block, at => shape[at] - inside - .04f, top, GetCliffTop);
        // The pieces have positions on the map, not in the block.
        using (_kit.At(-block.x, 0, -block.y))
            foreach (var piece in pieces)
                piece.Build();
    }

    /// <summary>Returns a positive value where there is sand. All water has a sandy shore of varying width.</summary>
    float GetShore(Vector2 at) => Join(_map.Water[at] + .26f + .22f * Spots.At(at, 2.6f, ShoreSeed), _map.Sand[at]);

    /// <summary>Returns a positive value where there is a path. The edges of paths are uneven and don't follow the squares.</summary>
    float GetPath(Vector2 at) => Join(_map.Path[at] + .22f * Spots.At(at, .8f, PathEdgeSeed) - .01f, _map.Water[at] - .2f);

    /// <summary>Combines the distances to two areas in such a way that areas close to each other merge.</summary>
    static float Join(float a, float b)
    {
        const float near = 1.1f;
        float both = MathF.Max(near - MathF.Abs(a - b), 0);
        return MathF.Max(a, b) + both * both / near / 4;
    }

    /// <summary>Returns the colour of grass. Every second square is slightly lighter, so that players can count squares.</summary>
    Paint GetGrass(Vector2 at, bool isLight) => (isLight ? (Paint)0x86B858 : 0x7DAF51).Mix(0x9CC25C, .45f * Spots.At(at, 6, GrassSeed)) * GetLight(at);

    /// <summary>Returns the colour of the grass on cliffs. It is darker on both sides of the upper step's edge.</summary>
    Paint GetCliffTop(Vector2 at) =>
        ((Paint)0x83B154).Mix(0x9FC65E, Spots.At(at, 2, CliffSeed)) * (1 - .12f * Math.Clamp(1 - MathF.Abs(_map.Peak[at]) * 1.8f, 0, 1));

    /// <summary>Returns the brightness of the ground. It is lower under trees and at the foot of cliffs.</summary>
    float GetLight(Vector2 at)
    {
        float belowTrees = Math.Clamp(1.2f + _map.Wood[at] * 1.2f, 0, 1), belowCliff = Math.Clamp(1 + _map.Rock[at] * 1.6f, 0, 1);
        return 1 - .16f * belowTrees - .12f * belowCliff;
    }

    /// <summary>Adds a flat layer that covers all points of a block where a function returns a positive value.</summary>
    /// <param name="value">Returns the value at a point of the map. It should be the approximate distance to the edge of the layer, in squares.</param>
    /// <param name="height">The height of the layer, in squares.</param>
    /// <param name="paint">Returns the colour at a point of the map.</param>
    void Spread(RectInt block, Func<Vector2, float> value, float height, Func<Vector2, Paint> paint)
    {
        // The values at the corners of small squares, into which each square of the map is divided.
        const int steps = Shape.Steps;
        var values = new float[steps + 1, steps + 1];
        foreach (var square in block.Cells)
        {
            var low = new Vector2(square.x, square.y);
            var (least, most) = (float.MaxValue, float.MinValue);
            for (int x = 0; x <= steps; x++)
                for (int y = 0; y <= steps; y++)
                {
                    values[x, y] = value(low + new Vector2(x, y) / steps);
                    (least, most) = (MathF.Min(least, values[x, y]), MathF.Max(most, values[x, y]));
                }
            if (most <= 0)
                continue;
            if (least > 0)
            {
                // The layer covers the whole square.
                Add(block, GetOutline(square, block), height, paint);
                continue;
            }
            for (int x = 0; x < steps; x++)
                for (int y = 0; y < steps; y++)
                    Add(block, Cut([
                        (low + new Vector2(x, y) / steps, values[x, y]),
                        (low + new Vector2(x + 1, y) / steps, values[x + 1, y]),
                        (low + new Vector2(x + 1, y + 1) / steps, values[x + 1, y + 1]),
                        (low + new Vector2(x, y + 1) / steps, values[x, y + 1])
                    ]), height, paint);
        }
    }

    /// <summary>Returns the outline of a square. At the edge of a block it extends a little farther, to overlap the next block.</summary>
    static Vector2[] GetOutline(Vector2Int square, RectInt block)
    {
        float right = square.x + 1 + (square.x + 1 == block.xMax ? Overlap : 0), bottom = square.y + 1 + (square.y + 1 == block.yMax ? Overlap : 0);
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

    /// <summary>Adds a flat face to the current part of a block. Each of its corners has the colour of the ground at that point.</summary>
    /// <param name="outline">The corners, in squares of the map. Does nothing if there are fewer than three.</param>
    void Add(RectInt block, ReadOnlySpan<Vector2> outline, float height, Func<Vector2, Paint> paint)
    {
        if (outline.Length < 3)
            return;
        int first = _kit.Soup.Paints.Count;
        Span<Vector3> corners = stackalloc Vector3[outline.Length];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = new(outline[i].X - block.x, height, outline[i].Y - block.y);
        _kit.Face(new(0, -99, 0), default, corners);
        for (int i = first; i < _kit.Soup.Paints.Count; i++)
            _kit.Soup.Paints[i] = paint(new Vector2(_kit.Soup.Positions[i].X, _kit.Soup.Positions[i].Z) / ModelBaker.UnitsPerCell);
    }

    ModelPart CreatePart(KitPart part, MeshData mesh)
    {
        var position = ModelBaker.ToGame(part.Joint);
        return new(part.Name, 0, position, part.Name == "water" ? AddDistances(mesh, position) : mesh, null);
    }

    /// <summary>Stores the distance to the shore in the water's texture coordinates, from which <see cref="Engine.Shader.Water"/> draws foam.</summary>
    /// <remarks>The game draws expeditions with a shader of its own, which reads the distances from <c>Landscape.water</c> instead.</remarks>
    MeshData AddDistances(MeshData water, Vector3 position) => water with
    {
        UV = [.. water.Positions.Select(at => at + position).Select(at => new Vector2(Math.Clamp(_map.Water[new(at.X, -at.Z)], 0, FoamReach), 0))]
    };
}
