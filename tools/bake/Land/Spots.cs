namespace Corvane.Bake.Land;

/// <summary>A random pattern of soft spots, for everything that should look irregular.</summary>
static class Spots
{
    /// <summary>Returns the value of the pattern at a point, from 0 to 1.</summary>
    /// <param name="at">The point, in cells.</param>
    /// <param name="size">The approximate size of the spots, in cells.</param>
    /// <param name="seed">Selects the pattern.</param>
    public static float At(Vector2 at, float size, int seed) => .7f * Smooth(at / size, seed) + .3f * Smooth(at / size * 2.3f, seed + 100);

    static float Smooth(Vector2 at, int seed)
    {
        var cell = new Vector2(MathF.Floor(at.X), MathF.Floor(at.Y));
        var inside = at - cell;
        inside = inside * inside * (new Vector2(3) - 2 * inside);
        float Corner(int x, int y) => (HashOf((int)cell.X + x, (int)cell.Y + y, seed) & 0xFFFF) / 65535f;
        return float.Lerp(float.Lerp(Corner(0, 0), Corner(1, 0), inside.X), float.Lerp(Corner(0, 1), Corner(1, 1), inside.X), inside.Y);
    }

    static uint HashOf(int x, int y, int seed)
    {
        uint hash = unchecked((uint)(x * 374761393 + y * 668265263 + seed * 1274126177));
        hash = (hash ^ hash >> 13) * 1274126177;
        return hash ^ hash >> 16;
    }
}
