using Corvane.Bake.Models;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Builds the ground of the farm and the town. Grass, sand, water and paving are flat layers, each slightly above the one below.</summary>
sealed class Ground(LandData land, LandMap map)
{
    const float Sand = .012f, Water = .028f, Paving = .032f;

    /// <summary>The maximum distance to the shore that the water's texture coordinates store, in cells.</summary>
    const float Foam = .8f;

    readonly Kit _kit = new("land");

    /// <summary>Returns the parts of the ground. The grass of each region is a separate part.</summary>
    public IEnumerable<ModelPart> Build()
    {
        using var cells = _kit.At(0, 0, 0, scale: ModelBaker.UnitsPerCell);
        AddGrass();
        using (_kit.Part("shore", 0, 0, 0))
            foreach (var (outline, shore) in map.Waters)
                _kit.Flat(Outline.Grown(outline, shore), Sand, 0xF0DAA2);
        using (_kit.Part("paving", 0, 0, 0))
            AddPaving();
        return ModelBaker.Split(_kit.Soup, _kit.Parts).Select((mesh, i) => new ModelPart(_kit.Parts[i].Name, 0, default, mesh, null))
            .Where(part => part.Mesh != null).Append(new("water", 0, default, WaterMesh(), null));
    }

    void AddGrass()
    {
        const int step = 2;
        var reach = map.Reach;
        var squares = new List<(string Region, Vector2 Corner, int Size)>();
        for (int x = reach.x; x < reach.xMax; x += step)
            for (int y = reach.y; y < reach.yMax; y += step)
            {
                // If the four cells have the same region and the same kind of ground, one large square covers them.
                Vector2[] middles = [.. Enumerable.Range(0, step * step).Select(i => new Vector2(x + i % step + .5f, y + i / step + .5f))];
                if (middles.Select(Look).Distinct().Count() == 1)
                    squares.Add((map.RegionAt(middles[0]), new(x, y), step));
                else
                    squares.AddRange(middles.Select(middle => (map.RegionAt(middle), middle - new Vector2(.5f), 1)));
            }
        foreach (var region in squares.GroupBy(square => square.Region))
            using (_kit.Part(region.Key, 0, 0, 0))
                foreach (var (_, corner, size) in region)
                    if (!IsAllUnderWater(corner, size))
                        Square(corner, size, Grass(corner, size));
    }

    (string, bool, bool) Look(Vector2 point) => (map.RegionAt(point), map.Is(LandData.GroundKind.Forest, point), map.Is(LandData.GroundKind.Meadow, point));

    bool IsAllUnderWater(Vector2 corner, int size) =>
        map.IsUnderWater(corner)
        && map.IsUnderWater(corner + new Vector2(size, 0))
        && map.IsUnderWater(corner + new Vector2(0, size))
        && map.IsUnderWater(corner + new Vector2(size));

    /// <summary>Returns the colour of grass. It alternates slightly in squares of two by two cells.</summary>
    Paint Grass(Vector2 corner, int size)
    {
        var middle = corner + new Vector2(size / 2f);
        bool isLight = ((int)MathF.Floor(middle.X / 2) + (int)MathF.Floor(middle.Y / 2) & 1) == 0;
        var grass = ((Paint)0x7DAA58).Mix(0x89B661, isLight ? .5f : 0) * _kit.Random(.985f, 1.015f);
        return map.Is(LandData.GroundKind.Forest, middle) ? grass.Mix(0x5E8F4A, .45f)
            : map.Is(LandData.GroundKind.Meadow, middle) ? grass.Mix(0xA9C765, .5f) : grass;
    }

    void AddPaving()
    {
        foreach (var square in land.ground.Where(patch => patch.kind == LandData.GroundKind.Paving))
        {
            _kit.Flat(Outline.Grown(square.outline, .12f), Paving, 0xEFE2C6);
            _kit.Flat(square.outline, Paving + .004f, 0xD9C7A6);
        }
    }

    /// <summary>Adds a square that overlaps its neighbours a little. Otherwise the rounded positions in model files would leave gaps.</summary>
    void Square(Vector2 corner, int size, Paint paint)
    {
        const float hair = .004f;
        Vector2 low = corner - new Vector2(hair), high = corner + new Vector2(size + hair);
        _kit.Flat([low, new(high.X, low.Y), high, new(low.X, high.Y)], 0, paint);
    }

    /// <summary>Creates the water for the gallery. Its texture coordinates contain the distance to the shore, so that the shader can draw foam.</summary>
    MeshData WaterMesh()
    {
        var kit = new Kit("water");
        var distances = new List<Vector2>();
        void Tell(float distance)
        {
            while (distances.Count < kit.Soup.Positions.Count)
                distances.Add(new(distance, 0));
        }
        using var cells = kit.At(0, 0, 0, scale: ModelBaker.UnitsPerCell);
        foreach (var (outline, _) in map.Waters)
        {
            var inner = Outline.Grown(outline, -Foam);
            kit.Flat(inner, Water, Palette.Water);
            Tell(Foam);
            for (int i = 0; i < outline.Length; i++)
            {
                int next = (i + 1) % outline.Length;
                kit.Flat([outline[i], outline[next], inner[next], inner[i]], Water, Palette.Water);
                Tell(0);
                // Two corners of this strip are on the shore, with a distance of 0. The other two are on the inner outline.
                for (int corner = distances.Count - 6; corner < distances.Count; corner++)
                {
                    var point = new Vector2(kit.Soup.Positions[corner].X, kit.Soup.Positions[corner].Z) / ModelBaker.UnitsPerCell;
                    if (Vector2.Distance(point, inner[i]) < .001f || Vector2.Distance(point, inner[next]) < .001f)
                        distances[corner] = new(Foam, 0);
                }
            }
        }
        return ModelBaker.Split(kit.Soup, kit.Parts)[0]! with { UV = [.. Enumerable.Range(0, distances.Count).Select(i => distances[ModelBaker.Mirrored(i)])] };
    }
}
