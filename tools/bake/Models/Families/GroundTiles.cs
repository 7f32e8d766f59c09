namespace Corvane.Bake.Models;

/// <summary>Builds flat pieces of ground, each as large as a cell, which continue in the neighbouring cells.</summary>
/// <remarks>The pieces are named after these neighbours: 0 is at the upper right, as the player sees it, and 2, 4 and 6 follow clockwise.</remarks>
static class GroundTiles
{
    /// <summary>Half the side length of a cell.</summary>
    const float Half = ModelBaker.UnitsPerCell / 2;

    /// <summary>The kinds of path cells, named after the neighbours in which the path continues: 0, 2, 4 and 6, clockwise from the upper right.</summary>
    public static readonly string[] PathEnds = ["", "0", "2", "4", "6", "04", "26", "06", "46", "24", "02", "246", "024", "026", "046", "0246"];

    /// <summary>The quarters of a large patch of clover. The digits are the neighbours that belong to the same patch, as in <see cref="PathEnds"/>.</summary>
    public static readonly string[] Quarters = ["02", "24", "46", "06"];

    /// <summary>The corners of a cell, each with its neighbours along x and y. Neighbour 0 is at -y, 2 at +x, 4 at +y and 6 at -x.</summary>
    static readonly (Vector2 Direction, char X, char Y)[] Corners =
    [
        (new(1, -1), '2', '0'),
        (new(1, 1), '2', '4'),
        (new(-1, 1), '6', '4'),
        (new(-1, -1), '6', '0')
    ];

    /// <summary>Builds a cell of a trodden path, with worn grass along its edges.</summary>
    /// <param name="neighbours">The neighbours in which the path continues, see <see cref="PathEnds"/>.</param>
    public static void TroddenPath(this Kit kit, string neighbours)
    {
        foreach (var (width, height, paint) in (ReadOnlySpan<(float, float, Paint)>)[(.56f, .008f, 0xA9B06A), (.45f, .0145f, 0xD8BE8E)])
            foreach (var (direction, x, y) in Corners)
                kit.Flat([.. PathCorner(kit, width, neighbours.Contains(x), neighbours.Contains(y)).Select(point => point * direction)], height, paint);
        for (int i = 0; i < 3; i++)
        {
            Vector2 at = new(kit.Random(-.3f, .3f), kit.Random(-.3f, .3f));
            kit.Flat([.. Outlines.Circle(kit.Random(.04f, .08f), 5).Select(point => point + at)], .018f, (Paint)0xD8BE8E * kit.Random(.86f, 1.08f));
        }
    }

    /// <summary>Builds a small patch of clover with blossoms, or a quarter of a large patch.</summary>
    /// <param name="neighbours">One of <see cref="Quarters"/>, or empty for a small patch.</param>
    public static void Clover(this Kit kit, string neighbours)
    {
        const int corners = 15;
        var direction = Corners.FirstOrDefault(corner => neighbours.Contains(corner.X) && neighbours.Contains(corner.Y)).Direction;
        bool isQuarter = direction != default;
        var middle = direction * Half * .5f;
        float radius = isQuarter ? .95f : .55f;
        kit.Flat([.. Outlines.Circle(radius, corners).Select(point => middle + point * kit.Random(.86f, 1.04f))], .008f, 0x89B95B);
        for (int i = 0; i < (isQuarter ? 6 : 4); i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var at = middle + new Vector2(cos, sin) * radius * kit.Random(.25f, .8f);
            kit.Flat([.. Outlines.Circle(kit.Random(.045f, .065f), 5).Select(point => point + at)], .014f, i % 3 == 0 ? 0xF6D3DC : Palette.White);
        }
    }

    /// <summary>Returns the outline of a path in the quarter of the cell where x and y are positive.</summary>
    /// <param name="width">Half the width of the path.</param>
    /// <param name="goesX">Whether the path continues along x.</param>
    /// <param name="goesY">Whether the path continues along y.</param>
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
            // If the path continues along both axes, its edge curves inwards between them. If it continues along neither, its end is round.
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
