namespace Corvane.Bake.Models;

/// <summary>A round surface to which other shapes are attached, such as a face with its eyes, or a chest with its clothes.</summary>
/// <param name="place">Returns the position and the normal at two-dimensional coordinates on the surface.</param>
sealed class Skin(Func<Vector2, (Vector3 At, Vector3 Out)> place)
{
    public Vector3 At(float x, float y, float lift = 0)
    {
        var (at, outward) = place(new(x, y));
        return at + outward * lift;
    }

    public Vector3 Out(float x, float y) => place(new(x, y)).Out;
}

/// <summary>Adds shapes that follow the surface of a <see cref="Skin"/>.</summary>
static class Skins
{
    /// <summary>Adds a patch to the surface. It covers the area between a lower and an upper line.</summary>
    /// <param name="position">The position of the patch on the surface, and its rotation in degrees.</param>
    /// <param name="low">Returns the height of the lower line, from the left end (-1) to the right end (1).</param>
    /// <param name="high">Returns the height of the upper line, from the left end (-1) to the right end (1).</param>
    /// <param name="lift">The distance between the surface and the patch.</param>
    /// <param name="paint">Returns the colour at a point. Its x ranges from -1 to 1, its y from 0 to 1.</param>
    /// <param name="rim">The visible thickness of the edge. 0 for something painted on.</param>
    /// <param name="columns">The number of faces from left to right.</param>
    /// <param name="rows">The number of faces from the lower to the upper line.</param>
    public static void Patch(this Kit kit, Skin skin, (float X, float Y, float Turn) position, float width, Func<float, float> low, Func<float, float> high,
        float lift, Func<Vector2, Paint> paint, float rim = 0, int columns = 24, int rows = 8)
    {
        int start = kit.Soup.Positions.Count;
        var (sin, cos) = MathF.SinCos(position.Turn * MathF.PI / 180);
        // Returns a point of the patch on the surface. "across" ranges from -1 to 1, "up" from 0 to 1.
        (float X, float Y) Flat(float across, float up)
        {
            float x = across * width / 2, y = float.Lerp(low(across), high(across), up);
            return (position.X + x * cos - y * sin, position.Y + x * sin + y * cos);
        }
        Vector3 Point(int column, int row, float height)
        {
            // Columns are narrower towards the ends, where round shapes curve most.
            var (x, y) = Flat(MathF.Sin((column / (float)columns - .5f) * MathF.PI), row / (float)rows);
            return skin.At(x, y, height);
        }
        for (int column = 0; column < columns; column++)
            for (int row = 0; row < rows; row++)
            {
                var (a, b, c, d) = (Point(column, row, lift), Point(column + 1, row, lift), Point(column + 1, row + 1, lift), Point(column, row + 1, lift));
                float across = MathF.Sin(((column + .5f) / columns - .5f) * MathF.PI), up = (row + .5f) / rows;
                kit.Face(Point(column, row, lift - .2f), paint(new(across, up)), a, b, c, d);
            }
        if (rim > 0)
        {
            var middle = skin.At(position.X, position.Y + (low(0) + high(0)) / 2 * cos, lift - rim / 2);
            void Edge(int fromColumn, int fromRow, int toColumn, int toRow, Vector2 at) =>
                kit.Face(middle, paint(at) * .9f,
                    Point(fromColumn, fromRow, lift), Point(toColumn, toRow, lift), Point(toColumn, toRow, lift - rim), Point(fromColumn, fromRow, lift - rim));
            for (int column = 0; column < columns; column++)
                foreach (int row in (ReadOnlySpan<int>)[0, rows])
                    Edge(column, row, column + 1, row, new(0, row / (float)rows));
            for (int row = 0; row < rows; row++)
                foreach (int column in (ReadOnlySpan<int>)[0, columns])
                    Edge(column, row, column, row + 1, new(0, .5f));
        }
        kit.Soup.Smooth(start, 50);
    }

    public static void Patch(this Kit kit, Skin skin, (float X, float Y, float Turn) position, float width, Func<float, float> low, Func<float, float> high,
        float lift, Paint paint, float rim = 0) =>
        kit.Patch(skin, position, width, low, high, lift, _ => paint, rim);

    /// <summary>Adds a flat oval to the surface.</summary>
    public static void Spot(this Kit kit, Skin skin, float x, float y, float width, float height, float lift, Func<Vector2, Paint> paint, float turn = 0) =>
        kit.Patch(skin, (x, y, turn), width, across => -height / 2 * Round(across), across => height / 2 * Round(across), lift, paint);

    public static void Spot(this Kit kit, Skin skin, float x, float y, float width, float height, float lift, Paint paint, float turn = 0) =>
        kit.Spot(skin, x, y, width, height, lift, _ => paint, turn);

    /// <summary>Adds a cord, a seam or a drawn line that follows the surface.</summary>
    public static void Line(this Kit kit, Skin skin, ReadOnlySpan<(float X, float Y, float Radius)> points, Paint paint, float lift = 0)
    {
        var path = new (Vector3, float)[points.Length];
        for (int i = 0; i < path.Length; i++)
            path[i] = (skin.At(points[i].X, points[i].Y, lift), points[i].Radius);
        kit.Tube(path, paint, facets: 10);
    }

    /// <summary>Returns the height of a semicircle with the radius 1 at a horizontal position between -1 and 1.</summary>
    public static float Round(float across) => MathF.Sqrt(MathF.Max(0, 1 - across * across));
}
