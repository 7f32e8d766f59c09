namespace Corvane.Bake.Models;

/// <summary>What lies flat on the ground: a cell each, which goes on in its neighbours. These are numbered clockwise from the upper right on, as the player sees them.</summary>
static class GroundTiles
{
    /// <summary>Half a cell.</summary>
    const float Half = ModelBaker.UnitsPerCell / 2;

    /// <summary>All ways in which a path can lead on over the edges of a cell.</summary>
    public static readonly string[] PathEnds = ["", "0", "2", "4", "6", "04", "26", "06", "46", "24", "02", "246", "024", "026", "046", "0246"];

    /// <summary>Quarters of a large patch.</summary>
    public static readonly string[] Quarters = ["02", "24", "46", "06"];

    /// <summary>The corners of a cell, each with the neighbours on its two sides, the one along x first.</summary>
    static readonly (Vector2 Way, char X, char Y)[] Corners = [(new(1, -1), '2', '0'), (new(1, 1), '2', '4'), (new(-1, 1), '6', '4'), (new(-1, -1), '6', '0')];

    /// <summary>Earth where people walk, with the grass worn thin beside it.</summary>
    public static void TroddenPath(this Kit kit, string neighbours)
    {
        foreach (var (width, height, paint) in (ReadOnlySpan<(float, float, Paint)>)[(.56f, .008f, 0xA9B06A), (.45f, .0145f, 0xD8BE8E)])
            foreach (var (way, x, y) in Corners)
                kit.Flat([.. PathCorner(kit, width, neighbours.Contains(x), neighbours.Contains(y)).Select(point => point * way)], height, paint);
        for (int i = 0; i < 3; i++)
        {
            Vector2 at = new(kit.Random(-.3f, .3f), kit.Random(-.3f, .3f));
            kit.Flat([.. Outlines.Circle(kit.Random(.04f, .08f), 5).Select(point => point + at)], .018f, (Paint)0xD8BE8E * kit.Random(.86f, 1.08f));
        }
    }

    /// <summary>Lush grass with small blossoms. A quarter of a large patch leans towards the others, and is whole without them.</summary>
    public static void Clover(this Kit kit, string neighbours)
    {
        const int corners = 15;
        var way = Corners.FirstOrDefault(corner => neighbours.Contains(corner.X) && neighbours.Contains(corner.Y)).Way;
        bool isQuarter = way != default;
        var middle = way * Half * .5f;
        float radius = isQuarter ? .95f : .55f;
        kit.Flat([.. Outlines.Circle(radius, corners).Select(point => middle + point * kit.Random(.86f, 1.04f))], .008f, 0x89B95B);
        for (int i = 0; i < (isQuarter ? 6 : 4); i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var at = middle + new Vector2(cos, sin) * radius * kit.Random(.25f, .8f);
            kit.Flat([.. Outlines.Circle(kit.Random(.045f, .065f), 5).Select(point => point + at)], .014f, i % 3 == 0 ? 0xF6D3DC : Palette.White);
        }
    }

    /// <summary>The quarter of a path that lies at x and y above 0.</summary>
    static IEnumerable<Vector2> PathCorner(Kit kit, float width, bool goesX, bool goesY)
    {
        const int steps = 4;
        yield return default;
        if (goesX)
        {
            yield return new(Half, 0);
            yield return new(Half, width);
        }
        else
            yield return new(width, 0);
        if (goesX && !goesY)
            yield return new(Half / 2, width + kit.Random(-.06f, .05f));
        else if (goesY && !goesX)
            yield return new(width + kit.Random(-.06f, .05f), Half / 2);
        else
            // Round outwards at an end, inwards between two ways.
            for (int i = 1; i < steps; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.PI / 2 * i / steps);
                yield return goesX ? new Vector2(Half) - new Vector2(sin, cos) * (Half - width) : new Vector2(cos, sin) * width;
            }
        if (goesY)
        {
            yield return new(width, Half);
            yield return new(0, Half);
        }
        else
            yield return new(0, width);
    }
}
