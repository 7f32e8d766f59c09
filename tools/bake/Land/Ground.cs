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

    /// <summary>The colours of the layers above the grass, except for the water.</summary>
    const int Sand = 0xF0DAA2, Paving = 0xD9C7A6, PavingBorder = 0xEFE2C6;

    /// <summary>The colours that <see cref="GetPaint"/> mixes for the grass.</summary>
    const int DarkGrass = 0x7DAA58, LightGrass = 0x89B661, ForestGrass = 0x5E8F4A, MeadowGrass = 0xA9C765;

    /// <summary>A square of grass, in cells.</summary>
    /// <param name="Corner">The corner with the lowest coordinates.</param>
    readonly record struct Square(Vector2 Corner, int Size, Look Look);

    /// <summary>What must be the same in neighbouring cells, so that one large square can cover them.</summary>
    /// <param name="Region">The region to which the cell belongs, see <see cref="LandMap.RegionAt"/>.</param>
    readonly record struct Look(string Region, bool IsForest, bool IsMeadow);

    /// <summary>Returns the parts of the ground. The grass of each region is a separate part.</summary>
    public IEnumerable<ModelPart> Build()
    {
        var kit = new Kit("land");
        using var cells = kit.At(0, 0, 0, scale: ModelBaker.UnitsPerCell);
        AddGrass(kit);
        using (kit.Part("shore", 0, 0, 0))
            foreach (var (outline, shore) in map.Waters)
                kit.Flat(Outline.Grown(outline, shore), SandHeight, Sand);
        using (kit.Part("paving", 0, 0, 0))
            AddPaving(kit);

        var parts = new List<ModelPart>();
        // Split returns the meshes in the order of the parts, with null for parts without triangles.
        foreach (var (part, mesh) in kit.Parts.Zip(ModelBaker.Split(kit.Soup, kit.Parts)))
            if (mesh != null)
                AddPart(part.Name, mesh);
        AddPart("water", CreateWater());
        return parts;

        void AddPart(string name, MeshData mesh) => parts.Add(new(name, Parent: 0, Position: default, mesh, FarMesh: null));
    }

    void AddGrass(Kit kit)
    {
        foreach (var region in GetSquares().GroupBy(square => square.Look.Region))
            using (kit.Part(region.Key, 0, 0, 0))
                foreach (var square in region)
                    if (!IsAllUnderWater(square))
                        AddSquare(kit, square);
    }

    /// <summary>Returns squares that cover the visible land. If four neighbouring cells look the same, one large square covers them.</summary>
    IEnumerable<Square> GetSquares()
    {
        var reach = map.Reach;
        for (int x = reach.x; x < reach.xMax; x += 2)
            for (int y = reach.y; y < reach.yMax; y += 2)
            {
                Square[] cells = [CreateCell(new(x, y)), CreateCell(new(x + 1, y)), CreateCell(new(x, y + 1)), CreateCell(new(x + 1, y + 1))];
                bool lookSame = cells.DistinctBy(cell => cell.Look).Count() == 1;
                Square[] squares = lookSame ? [cells[0] with { Size = 2 }] : cells;
                foreach (var square in squares)
                    yield return square;
            }

        Square CreateCell(Vector2 corner)
        {
            var middle = corner + new Vector2(.5f);
            var look = new Look(map.RegionAt(middle), map.Is(LandData.GroundKind.Forest, middle), map.Is(LandData.GroundKind.Meadow, middle));
            return new(corner, 1, look);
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
    void AddSquare(Kit kit, Square square)
    {
        const float overlap = .004f;
        Vector2 low = square.Corner - new Vector2(overlap), high = square.Corner + new Vector2(square.Size + overlap);
        var paint = GetPaint(square.Corner + new Vector2(square.Size / 2f), brightness: kit.Random(.985f, 1.015f));
        kit.Flat([low, new(high.X, low.Y), high, new(low.X, high.Y)], 0, paint);
    }

    /// <summary>Returns the colour of the grass at a point. It alternates slightly in squares of two by two cells.</summary>
    Paint GetPaint(Vector2 point, float brightness)
    {
        int column = (int)MathF.Floor(point.X / 2), row = (int)MathF.Floor(point.Y / 2);
        bool isLight = (column + row) % 2 == 0;
        var paint = ((Paint)DarkGrass).Mix(LightGrass, isLight ? .5f : 0) * brightness;
        return map.Is(LandData.GroundKind.Forest, point) ? paint.Mix(ForestGrass, .45f)
            : map.Is(LandData.GroundKind.Meadow, point) ? paint.Mix(MeadowGrass, .5f)
            : paint;
    }

    /// <summary>Adds the paving, with a light border around it.</summary>
    void AddPaving(Kit kit)
    {
        const float borderWidth = .12f;
        foreach (var paving in land.ground.Where(patch => patch.kind == LandData.GroundKind.Paving))
        {
            kit.Flat(Outline.Grown(paving.outline, borderWidth), BorderHeight, PavingBorder);
            kit.Flat(paving.outline, PavingHeight, Paving);
        }
    }

    /// <summary>Creates the water that the gallery shows. The game creates its own.</summary>
    /// <remarks>The texture coordinates contain the distance to the shore, from which the shader draws foam.</remarks>
    MeshData CreateWater()
    {
        // A strip leads from each shore to an inner outline. The distance to the shore grows only in these strips: from 0 to the maximum.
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
        return mesh with { UV = [.. mesh.Positions.Select(position => new Vector2(GetDistanceToShore(position), 0))] };

        // The mesh doesn't say to which outline a corner belongs, so this compares positions. Scaling has changed them a little.
        float GetDistanceToShore(Vector3 position)
        {
            const float rounding = .001f;
            var corner = new Vector2(position.X, -position.Z); // The land's y axis is the model's z axis, in the opposite direction.
            bool isInner = innerPoints.Exists(point => Vector2.Distance(point, corner) < rounding);
            return isInner ? FoamReach : 0;
        }
    }
}
