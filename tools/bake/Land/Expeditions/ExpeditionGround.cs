using Corvane.Bake.Models;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Builds the model of an expedition's land from the letters of its map.</summary>
/// <remarks>
/// <para>The ground is divided into blocks, so that the game draws only those that are visible.</para>
/// <para>Each area of the map, such as <see cref="ExpeditionMap.Water"/>, returns the distance between a point and its border: positive inside, negative
/// outside. For example, <c>Water[at] + .3f</c> is positive in the water and up to .3 squares around it. <see cref="SandAndPaths"/> does the same.</para>
/// </remarks>
sealed class ExpeditionGround
{
    /// <summary>The side length of the blocks into which the ground is divided, in squares.</summary>
    const int Block = 24;

    /// <summary>The heights of the flat layers of the ground, in squares. They differ just enough to keep each layer above the one below it.</summary>
    const float TurfHeight = .005f, PathHeight = .01f, SandHeight = .015f, WaterHeight = .028f;

    /// <summary>How far inside water or rock the ground still has to be built, in squares. Farther from their border, they hide it.</summary>
    const float HiddenFrom = 1.3f;

    /// <summary>The name of the parts to which the game gives its water material.</summary>
    const string WaterPart = "water";

    readonly Kit _kit = new("expedition");
    readonly ExpeditionMap _map;
    readonly GroundPaints _paints;
    readonly SandAndPaths _areas;

    ExpeditionGround(ExpeditionMap map) => (_map, _paints, _areas) = (map, new(map), new(map));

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
        const int forestSeed = 7;
        var forest = new Forest(new(forestSeed), readModel, distance: 1, scatter: .45f, oaks: .08f);
        return new([
            new("land", Parent: -1, Position: default, Mesh: null, FarMesh: null), // Carries all other parts.
            .. new ExpeditionGround(map).BuildParts(),
            .. forest.Plant(map.Reach, at => IsWood(at) || IsTreeOnCliff(at), at => ExpeditionCliffs.HeightAt(map, at))
        ], []);

        bool IsWood(Vector2 at) => map[(int)MathF.Floor(at.X), (int)MathF.Floor(at.Y)] == Surface.Wood;

        // A few trees stand on the upper step of cliffs, but not close to its edge.
        bool IsTreeOnCliff(Vector2 at)
        {
            const int patternSeed = 26;
            const float distanceToEdge = .2f, spotSize = .7f, rarity = .64f; // With a rarity of 1, there would be no trees.
            return map.Peak[at] > distanceToEdge && Spots.At(at, spotSize, patternSeed) > rarity;
        }
    }

    /// <summary>Builds the parts of all blocks. Parts without triangles are left out.</summary>
    IEnumerable<ModelPart> BuildParts()
    {
        AddBlocks();
        foreach (var (part, mesh) in _kit.Parts.Zip(ModelBaker.Split(_kit.Soup, _kit.Parts)))
            if (mesh != null)
            {
                var position = ModelBaker.ToGame(part.Joint);
                yield return new(part.Name, Parent: 0, position, part.Name == WaterPart ? AddDistances(mesh, position) : mesh, FarMesh: null);
            }
    }

    void AddBlocks()
    {
        var cliffs = new ExpeditionCliffs(_map, _kit).Build().ToLookup(piece => GetBlockCorner(piece.At));
        using var squares = _kit.At(0, 0, 0, scale: ModelBaker.UnitsPerCell);
        for (int x = _map.Reach.x; x < _map.Reach.xMax; x += Block)
            for (int y = _map.Reach.y; y < _map.Reach.yMax; y += Block)
            {
                // The last blocks in each direction can be smaller.
                var block = new RectInt(x, y, Math.Min(Block, _map.Reach.xMax - x), Math.Min(Block, _map.Reach.yMax - y));
                using (_kit.Part("ground", x, 0, y))
                    AddGround(block);
                using (_kit.Part("cliffs", x, 0, y))
                    AddCliffs(block, cliffs[(x, y)]);
                using (_kit.Part(WaterPart, x, 0, y))
                    AddWater(block);
            }
    }

    /// <summary>Returns the first square of the block that contains a point.</summary>
    (int X, int Y) GetBlockCorner(Vector2 at)
    {
        return (Start(at.X, _map.Reach.x), Start(at.Y, _map.Reach.y));

        static int Start(float at, int first) => first + (int)MathF.Floor((at - first) / Block) * Block;
    }

    /// <summary>Adds the flat ground: grass, and sand and paths on top of it.</summary>
    void AddGround(RectInt block)
    {
        // A dark edge of turf surrounds paths and shores. This is its width in squares.
        const float turfWidth = .07f;
        var layers = new GroundLayers(_kit, block);
        foreach (var square in block.Cells)
        {
            var middle = new Vector2(square.x + .5f, square.y + .5f);
            bool isLight = (square.x + square.y & 1) == 0;
            if (_map.Water[middle] < HiddenFrom && _map.Rock[middle] < HiddenFrom)
                layers.Cover(square, 0, at => _paints.GetGrass(at, isLight));
        }
        layers.Spread(at => MathF.Max(_areas.GetSand(at), _areas.GetPath(at)) + turfWidth, TurfHeight, _paints.GetTurf);
        layers.Spread(_areas.GetPath, PathHeight, _paints.GetPath);
        layers.Spread(_areas.GetSand, SandHeight, _paints.GetSand);
    }

    /// <summary>Adds the grass on top of the cliffs, and the rocks around them.</summary>
    void AddCliffs(RectInt block, IEnumerable<ExpeditionCliffs.Piece> pieces)
    {
        // The grass ends a little inside the edge of a cliff, where the grass of the rocks begins.
        const float edge = .04f;
        var layers = new GroundLayers(_kit, block);
        foreach (var (shape, inside, _, top) in ExpeditionCliffs.Rises(_map))
            layers.Spread(at => shape[at] - inside - edge, top, _paints.GetCliffTop);
        // The pieces have positions on the map, not in the block.
        using (_kit.At(-block.x, 0, -block.y))
            foreach (var piece in pieces)
                piece.Build();
    }

    /// <summary>Adds the water, which covers the edge of the sand.</summary>
    void AddWater(RectInt block)
    {
        const float overSand = .06f;
        new GroundLayers(_kit, block).Spread(at => _map.Water[at] + overSand, WaterHeight, _ => Palette.Water);
    }

    /// <summary>Stores the distance to the shore in the water's texture coordinates, from which <see cref="Engine.Shader.Water"/> draws foam.</summary>
    /// <remarks>The game doesn't use them: it draws expeditions with a shader of its own, which reads the distances from <c>Landscape.water</c>.</remarks>
    MeshData AddDistances(MeshData water, Vector3 position)
    {
        const float foamReach = .8f;
        return water with { UV = [.. water.Positions.Select(corner => new Vector2(GetDistance(corner + position), 0))] };

        // The map's y axis is the model's z axis, in the opposite direction.
        float GetDistance(Vector3 at) => Math.Clamp(_map.Water[new(at.X, -at.Z)], 0, foamReach);
    }

    /// <summary>Calculates where the ground is covered with sand, and where with paths.</summary>
    /// <remarks>The methods return the approximate distance to the edge of an area, in squares: positive inside, negative outside.</remarks>
    sealed class SandAndPaths(ExpeditionMap map)
    {
        /// <summary>The seeds for <see cref="Spots"/>. Each selects another pattern.</summary>
        const int ShoreSeed = 22, PathSeed = 27;

        /// <summary>Returns the distance to the edge of the sand. All water has a sandy shore of varying width.</summary>
        public float GetSand(Vector2 at)
        {
            const float narrowest = .26f, variation = .22f, spotSize = 2.6f;
            return Join(map.Water[at] + narrowest + variation * Spots.At(at, spotSize, ShoreSeed), map.Sand[at]);
        }

        /// <summary>Returns the distance to the edge of a path. The edges of paths are uneven and don't follow the squares.</summary>
        public float GetPath(Vector2 at)
        {
            // The ground below the water counts as a path, too. Paths to the shore merge with it, so that no gap remains.
            const float variation = .22f, spotSize = .8f, narrower = .01f, belowWater = .2f;
            return Join(map.Path[at] + variation * Spots.At(at, spotSize, PathSeed) - narrower, map.Water[at] - belowWater);
        }

        /// <summary>Combines the distances to two areas in such a way that areas close to each other merge.</summary>
        static float Join(float a, float b)
        {
            const float near = 1.1f;
            float both = MathF.Max(near - MathF.Abs(a - b), 0);
            return MathF.Max(a, b) + both * both / near / 4;
        }
    }
}
