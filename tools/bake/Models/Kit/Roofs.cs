namespace Corvane.Bake.Models;

/// <summary>Builds roofs for houses, barns and towers.</summary>
static class Roofs
{
    /// <summary>Adds a gable roof: two sides with rows of tiles, which meet in a ridge along z.</summary>
    /// <param name="halfWidth">The distance between the ridge and the eaves, including the overhang.</param>
    /// <param name="trim">The colour of the boards along the edges and the ridge. If it is null, the edges have no boards.</param>
    /// <param name="sag">How far the sides sag, as a share of the height. This makes a roof look old.</param>
    public static void Gable(this Kit kit, float halfWidth, float rise, float length,
        Paint paint, int rows = 6, int columns = 7, float thickness = .1f, Paint? trim = null, float sag = 0)
    {
        if (kit.IsFar)
            columns = 1;
        foreach (int side in Solids.Sides)
        {
            Vector2 Slope(float up) => new(side * halfWidth * (1 - up), rise * (up - sag * MathF.Sin(up * MathF.PI)));
            kit.Tiles(Slope, new Vector2(side * rise, halfWidth), length, paint, rows, columns, thickness);
            if (trim is { } board)
                foreach (int end in Solids.Sides)
                    for (int quarter = 0; quarter < 4; quarter++)
                    {
                        Vector3 Edge(int at) => new(Slope(at / 4f) + new Vector2(0, thickness * .35f), end * (length / 2 + .01f));
                        kit.Beam(Edge(quarter), Edge(quarter + 1), .1f, .16f, board);
                    }
        }
        kit.Beam(new(0, rise + .04f, -length / 2 - .03f), new(0, rise + .04f, length / 2 + .03f), .16f, .12f, trim ?? paint * .85f);
    }

    /// <summary>Adds the roof of a barn, with steep lower parts and flatter upper parts.</summary>
    public static void Gambrel(this Kit kit, Vector2 eaves, Vector2 bend, float ridge, float length, Paint paint, Paint trim)
    {
        int columns = kit.IsFar ? 1 : 6;
        var top = new Vector2(0, ridge);
        foreach (int side in Solids.Sides)
            // The upper part overlaps the lower one. Otherwise the walls would be visible between them.
            foreach (var (low, high) in (ReadOnlySpan<(Vector2, Vector2)>)[(eaves, bend), (bend + (bend - top) * .06f, top)])
            {
                Vector2 Slope(float up) => Vector2.Lerp(low, high, up) * new Vector2(side, 1);
                kit.Tiles(Slope, new Vector2(side * (high.Y - low.Y), low.X - high.X), length, paint, 4, columns, .13f);
                foreach (int end in Solids.Sides)
                    kit.Beam(
                        new(Slope(0) + new Vector2(0, .04f), end * (length / 2 + .01f)),
                        new(Slope(1) + new Vector2(0, .04f), end * (length / 2 + .01f)),
                        .12f, .2f, trim);
            }
        kit.Beam(new(0, ridge + .08f, -length / 2 - .05f), new(0, ridge + .08f, length / 2 + .05f), .2f, .14f, trim);
    }

    /// <summary>Adds a roof that rises from all four sides in steps.</summary>
    public static void Hip(this Kit kit, float width, float depth, float rise, Paint paint, int steps = 6, float flatTop = .35f)
    {
        float step = rise / steps, shrink = MathF.Min(width, depth) * (1 - flatTop) / steps;
        for (int i = 0; i < steps; i++)
            using (kit.At(0, i * step, 0))
                kit.Box(width - i * shrink, step + .01f, depth - i * shrink, i % 2 == 0 ? paint : paint.Lighter(.1f), .05f, .08f, .16f);
    }

    /// <summary>Adds a pointed roof for a tower.</summary>
    public static void Spire(this Kit kit, float width, float rise, Paint paint, int facets = 4)
    {
        using var turned = kit.At(0, 0, 0, facets == 4 ? 45 : 0);
        float radius = width / (facets == 4 ? 1.414f : 2);
        kit.Lathe([(radius * 1.1f, 0), (radius * 1.16f, .04f), (radius * .62f, rise * .32f), (radius * .3f, rise * .64f), (0, rise)],
            facets, ring => paint * (1 + ring * .05f));
    }

    /// <summary>Adds rows of tiles to one side of a roof. Each tile has a slightly different shade and overlaps the one below.</summary>
    /// <param name="slope">Returns the position of a point in the roof's profile, from the eaves (0) to the ridge (1).</param>
    static void Tiles(this Kit kit, Func<float, Vector2> slope, Vector2 outward, float length, Paint paint, int rows, int columns, float thickness)
    {
        outward = Vector2.Normalize(outward);
        for (int row = 0; row < rows; row++)
        {
            float low = row / (float)rows, high = MathF.Min(1, (row + 1.12f) / rows);
            // Every second row is shifted by half a tile.
            int count = columns > 1 ? columns + row % 2 : 1;
            float shift = columns > 1 ? row % 2 * .5f : 0;
            for (int column = 0; column < count; column++)
            {
                float Along(float tile) => (Math.Clamp((tile - shift) / columns, 0, 1) - .5f) * length;
                float left = Along(column), right = Along(column + 1);
                if (right - left < .01f)
                    continue;

                var tile = paint * kit.Random(.9f, 1.07f);
                Vector2 bottom = slope(low), top = slope(high), edge = bottom + outward * thickness, lying = top + outward * thickness * .3f;
                var inside = new Vector3((bottom + top) / 2 - outward, (left + right) / 2);
                kit.Face(inside, tile, new(edge, left), new(edge, right), new(lying, right), new(lying, left));
                kit.Face(new((edge + lying) / 2, inside.Z), tile.Lighter(.16f), new(bottom, left), new(bottom, right), new(edge, right), new(edge, left));
                if (column == 0)
                    kit.Face(inside + Vector3.UnitZ * 9, tile, new(bottom, left), new(edge, left), new(lying, left), new(top, left));
                if (column == count - 1)
                    kit.Face(inside - Vector3.UnitZ * 9, tile, new(bottom, right), new(edge, right), new(lying, right), new(top, right));
            }
        }
        // The underside is visible below the eaves.
        kit.Face(new(0, 99, 0), paint * .5f, new(slope(0), -length / 2), new(slope(0), length / 2), new(slope(1), length / 2), new(slope(1), -length / 2));
    }
}
