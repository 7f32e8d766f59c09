using Corvane.Bake.Models;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Builds the ground of the farm and the town. Grass, sand, water and paving are flat layers, each slightly above the one below.</summary>
sealed class Ground(LandData land, LandMap map)
{
    /// <summary>The heights of the layers above the grass, in cells. They differ just enough to keep each layer above the one below it.</summary>
    const float SandHeight = .012f, WaterHeight = .028f, BorderHeight = .032f, PavingHeight = BorderHeight + .004f;

    /// <summary>The maximum distance to the shore that the water's texture coordinates store, in cells.</summary>
    const float FoamReach = .8f;

    readonly Kit _kit = new("land");

    /// <summary>A square of grass, in cells.</summary>
    /// <param name="Corner">The corner with the lowest coordinates.</param>
    readonly record struct Square(Vector2 Corner, int Size, Look Look);

    /// <summary>What must be the same in neighbouring cells, so that one large square can cover them.</summary>
    /// <param name="Region">The region to which the cell belongs, see <see cref="LandMap.RegionAt"/>.</param>
    readonly record struct Look(string Region, bool IsForest, bool IsMeadow);

    /// <summary>Returns the parts of the ground. The grass of each region is a separate part.</summary>
    public IEnumerable<ModelPart> Build()
    {
        using var cells = _kit.At(0, 0, 0, scale: ModelBaker.UnitsPerCell);
        AddGrass();
        using (_kit.Part("shore", 0, 0, 0))
            foreach (var (outline, shore) in map.Waters)
                _kit.Flat(Outline.Grown(outline, shore), SandHeight, 0xF0DAA2);
        using (_kit.Part("paving", 0, 0, 0))
            AddPaving();
        return ModelBaker.Split(_kit.Soup, _kit.Parts).Select((mesh, i) => new ModelPart(_kit.Parts[i].Name, 0, default, mesh, null))
            .Where(part => part.Mesh != null).Append(new("water", 0, default, CreateWater(), null));
    }

    void AddGrass()
    {
        foreach (var region in GetSquares().GroupBy(square => square.Look.Region))
            using (_kit.Part(region.Key, 0, 0, 0))
                foreach (var square in region)
                    if (!IsAllUnderWater(square))
                        AddSquare(square);
    }

    /// <summary>Returns squares that cover the visible land. If four neighbouring cells look the same, one large square covers them.</summary>
    IEnumerable<Square> GetSquares()
    {
        const int large = 2;
        var reach = map.Reach;
        for (int x = reach.x; x < reach.xMax; x += large)
            for (int y = reach.y; y < reach.yMax; y += large)
            {
                Square[] cells = [.. Enumerable.Range(0, large * large).Select(i => CreateCell(new(x + i % large, y + i / large)))];
                bool lookSame = cells.DistinctBy(cell => cell.Look).Count() == 1;
                foreach (var square in lookSame ? [cells[0] with { Size = large }] : cells)
                    yield return square;
            }

        Square CreateCell(Vector2 corner)
        {
            var middle = corner + new Vector2(.5f);
            return new(corner, 1, new(map.RegionAt(middle), map.Is(LandData.GroundKind.Forest, middle), map.Is(LandData.GroundKind.Meadow, middle)));
        }
    }

    bool IsAllUnderWater(Square square)
    {
        var (corner, size, _) = square;
        return map.IsUnderWater(corner)
            && map.IsUnderWater(corner + new Vector2(size, 0))
            && map.IsUnderWater(corner + new Vector2(0, size))
            && map.IsUnderWater(corner + new Vector2(size));
    }

    /// <summary>Adds a square of grass. It overlaps its neighbours a little. Otherwise the rounded positions in model files would leave gaps.</summary>
    void AddSquare(Square square)
    {
        const float overlap = .004f;
        Vector2 low = square.Corner - new Vector2(overlap), high = square.Corner + new Vector2(square.Size + overlap);
        _kit.Flat([low, new(high.X, low.Y), high, new(low.X, high.Y)], 0, GetPaint(square.Corner + new Vector2(square.Size / 2f)));
    }

    /// <summary>Returns the colour of grass. It alternates slightly in squares of two by two cells.</summary>
    Paint GetPaint(Vector2 point)
    {
        bool isLight = ((int)MathF.Floor(point.X / 2) + (int)MathF.Floor(point.Y / 2) & 1) == 0;
        var paint = ((Paint)0x7DAA58).Mix(0x89B661, isLight ? .5f : 0) * _kit.Random(.985f, 1.015f);
        return map.Is(LandData.GroundKind.Forest, point) ? paint.Mix(0x5E8F4A, .45f)
            : map.Is(LandData.GroundKind.Meadow, point) ? paint.Mix(0xA9C765, .5f)
            : paint;
    }

    /// <summary>Adds the paving, with a light border around it.</summary>
    void AddPaving()
    {
        foreach (var paving in land.ground.Where(patch => patch.kind == LandData.GroundKind.Paving))
        {
            _kit.Flat(Outline.Grown(paving.outline, .12f), BorderHeight, 0xEFE2C6);
            _kit.Flat(paving.outline, PavingHeight, 0xD9C7A6);
        }
    }

    /// <summary>Creates the water that the gallery shows. The game creates its own.</summary>
    /// <remarks>The texture coordinates contain the distance to the shore, from which the shader draws foam.</remarks>
    MeshData CreateWater()
    {
        // A strip leads from each shore to an inner outline. The distance to the shore grows only in these strips.
        var kit = new Kit("water");
        var innerPoints = new List<Vector2>();
        using var cells = kit.At(0, 0, 0, scale: ModelBaker.UnitsPerCell);
        foreach (var (outline, _) in map.Waters)
        {
            var inner = Outline.Grown(outline, -FoamReach);
            innerPoints.AddRange(inner);
            kit.Flat(inner, WaterHeight, Palette.Water);
            for (int i = 0; i < outline.Length; i++)
            {
                int next = (i + 1) % outline.Length;
                kit.Flat([outline[i], outline[next], inner[next], inner[i]], WaterHeight, Palette.Water);
            }
        }
        var mesh = ModelBaker.Split(kit.Soup, kit.Parts)[0]!;
        return mesh with { UV = [.. mesh.Positions.Select(at => new Vector2(IsInner(new(at.X, -at.Z)) ? FoamReach : 0, 0))] };

        bool IsInner(Vector2 corner) => innerPoints.Exists(point => Vector2.Distance(point, corner) < .001f);
    }
}
