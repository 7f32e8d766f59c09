using Corvane.Bake.Models;

namespace Corvane.Bake.Land;

/// <summary>Draws the outlines of rivers and lakes, and maps with the distance to their shores, at the usual water level and at low water.</summary>
sealed class RiverPainter(LandData land, LandMap map)
{
    /// <summary>The width and the height of the maps with the distances to the shore, in pixels.</summary>
    const int Side = 512;

    /// <summary>The largest distance to the shore that the maps can store, in cells. It must match the constant in the game's <c>WaterShaders</c>.</summary>
    const float Reach = 3;

    /// <summary>How far the shore of a river moves towards its middle at low water, in cells.</summary>
    const float Drop = 2.6f;

    /// <summary>At low water, a river keeps its full width within <c>Dredged</c> cells of a berth, and narrows over the next <c>Slope</c> cells.</summary>
    const float Dredged = 2, Slope = 4;

    /// <summary>The percentage of positions on the dry river bed that have a puddle.</summary>
    const int Puddles = 34;

    IEnumerable<LandData.GroundPatch> Waters => land.ground.Where(patch => patch.kind == LandData.GroundKind.Water);

    public object ToData() => new
    {
        area = new { map.Reach.x, y = -map.Reach.yMax, map.Reach.width, map.Reach.height },
        side = Side,
        full = Paint(Waters.Select(water => (Outline.Rounded(water.outline), false))),
        low = Paint(Waters.Select(water => (Outline.Rounded(water.outline), water.current.Length > 1))),
        puddles = Paint(LayPuddles().Select(puddle => (puddle, false))),
        outlines = Waters.Select(water => Curved(water.outline)),
        currents = Waters.Select(water => water.current.Length > 1 ? Along(water.current) : []),
    };

    /// <summary>Returns a map of the distances to the shore, with one byte for each pixel: 128 on the shore, more on the water, less on land.</summary>
    byte[] Paint(IEnumerable<(Vector2[] outline, bool isLow)> shores)
    {
        var waters = shores.ToArray();
        byte[] pixels = new byte[Side * Side];
        Parallel.For(0, pixels.Length, i =>
        {
            var at = new Vector2(map.Reach.x + (i % Side + .5f) * map.Reach.width / Side, map.Reach.yMax - (i / Side + .5f) * map.Reach.height / Side);
            float shore = waters.Max(water =>
                Outline.Distance(water.outline, at) * (Outline.Contains(water.outline, at) ? 1 : -1) - (water.isLow ? GetDrop(at) : 0));
            pixels[i] = (byte)Math.Clamp(128 + 127 * shore / Reach, 0, 255);
        });
        return pixels;
    }

    /// <summary>Returns how far the shore moves towards the middle of the river at low water, in cells.</summary>
    float GetDrop(Vector2 at)
    {
        float dry = Math.Clamp((land.berths.Concat(land.planeBerths).Min(berth => MathF.Abs(berth.at.X - at.X)) - Dredged) / Slope, 0, 1);
        return Drop * dry * dry * (3 - 2 * dry);
    }

    /// <summary>Returns the outlines of puddles on the dry river bed, between the usual shore and the one at low water.</summary>
    IEnumerable<Vector2[]> LayPuddles()
    {
        var random = new Random(3);
        foreach (var water in Waters.Where(water => water.current.Length > 1))
        {
            var line = Outline.Grown(Outline.Rounded(water.outline), -Drop * .45f);
            for (int i = 0; i < line.Length; i++)
                for (float at = 0, length = Vector2.Distance(line[i], line[(i + 1) % line.Length]); at < length; at += 1.6f)
                    if (random.Next(100) < Puddles
                        && Vector2.Lerp(line[i], line[(i + 1) % line.Length], at / length) is var position
                        && GetDrop(position) == Drop)
                    {
                        var middle = position + new Vector2(random.NextSingle() - .5f, random.NextSingle() - .5f) * .8f;
                        float radius = .3f + .35f * random.NextSingle(), turn = random.NextSingle() * MathF.PI;
                        yield return [.. Outlines.Circle(radius, 12).Select(point =>
                            middle + Vector2.Transform(point * new Vector2(1.35f, .8f), Matrix3x2.CreateRotation(turn)))];
                    }
        }
    }

    /// <summary>Returns a curve through the middle of each edge, with a control point before and after it.</summary>
    /// <remarks><see cref="Outline.Rounded"/> approximates the same line.</remarks>
    public static object[] Curved(Vector2[] outline) => [.. outline.SelectMany((point, i) =>
    {
        var next = outline[(i + 1) % outline.Length];
        var corner = (point + next) / 2;
        return new[] { ToGame(Vector2.Lerp(corner, point, 2 / 3f)), ToGame(corner), ToGame(Vector2.Lerp(corner, next, 2 / 3f)) };
    })];

    /// <summary>Returns a curve through all points, with a control point before and after each of them.</summary>
    static object[] Along(Vector2[] path) => [.. path.SelectMany((point, i) =>
    {
        var slope = (path[Math.Min(i + 1, path.Length - 1)] - path[Math.Max(i - 1, 0)]) / 6;
        return new[] { ToGame(point - slope), ToGame(point), ToGame(point + slope) };
    })];

    static object ToGame(Vector2 cells) => new { cells.X, Y = 0, Z = -cells.Y };
}
