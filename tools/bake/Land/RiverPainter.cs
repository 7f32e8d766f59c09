namespace Corvane.Bake.Land;

/// <summary>Draws the outlines of rivers and lakes, and maps of how far their shores are: with all their water, and when it lies low.</summary>
sealed class RiverPainter(LandData land, LandMap map)
{
    /// <summary>Of the map's sides, in pixels.</summary>
    const int Side = 256;

    /// <summary>As of the game's class <c>WaterShaders</c>: how far the map can tell, in cells.</summary>
    const float Reach = 4;

    /// <summary>How far the water of a river draws back, in cells.</summary>
    const float Drop = 2.6f;

    IEnumerable<LandData.GroundPatch> Waters => land.ground.Where(patch => patch.kind == LandData.GroundKind.Water);

    public object ToData() => new
    {
        area = new { map.Reach.x, y = -map.Reach.yMax, map.Reach.width, map.Reach.height },
        side = Side,
        full = Paint(0),
        low = Paint(Drop),
        outlines = Waters.Select(water => Curved(water.outline)),
        currents = Waters.Select(water => water.current.Length > 1 ? Along(water.current) : []),
    };

    /// <summary>One byte for each pixel: 128 on the shore, more on the water.</summary>
    byte[] Paint(float drop)
    {
        var shores = Waters.Select(water => Outline.Rounded(water.current.Length > 1 && drop > 0 ? Outline.Grown(water.outline, -drop) : water.outline)).ToArray();
        byte[] pixels = new byte[Side * Side];
        Parallel.For(0, pixels.Length, i =>
        {
            var at = new Vector2(map.Reach.x + (i % Side + .5f) * map.Reach.width / Side, map.Reach.yMax - (i / Side + .5f) * map.Reach.height / Side);
            float shore = shores.Max(outline => Outline.Distance(outline, at) * (Outline.Contains(outline, at) ? 1 : -1));
            pixels[i] = (byte)Math.Clamp(128 + 127 * shore / Reach, 0, 255);
        });
        return pixels;
    }

    /// <summary>With a control point before and after each corner. The line is the one that <see cref="Outline.Rounded"/> comes near to.</summary>
    static object[] Curved(Vector2[] outline) => [.. outline.SelectMany((point, i) =>
    {
        var next = outline[(i + 1) % outline.Length];
        var corner = (point + next) / 2;
        return new[] { ToGame(Vector2.Lerp(corner, point, 2 / 3f)), ToGame(corner), ToGame(Vector2.Lerp(corner, next, 2 / 3f)) };
    })];

    /// <summary>Through all points.</summary>
    static object[] Along(Vector2[] way) => [.. way.SelectMany((point, i) =>
    {
        var slope = (way[Math.Min(i + 1, way.Length - 1)] - way[Math.Max(i - 1, 0)]) / 6;
        return new[] { ToGame(point - slope), ToGame(point), ToGame(point + slope) };
    })];

    static object ToGame(Vector2 cells) => new { cells.X, Y = 0, Z = -cells.Y };
}
