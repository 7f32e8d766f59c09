namespace Corvane.Bake.Models;

/// <summary>Calculates smooth curves through points.</summary>
static class Curves
{
    /// <summary>Returns a point on a curve that leaves its first and reaches its last point in given directions (Hermite interpolation).</summary>
    /// <param name="leave">The direction and speed at the start: how far the point would move until the end if it kept them.</param>
    /// <param name="arrive">The direction and speed at the end, in the same form.</param>
    /// <param name="t">The position on the curve, from 0 to 1.</param>
    public static Vector3 Hermite(Vector3 from, Vector3 to, Vector3 leave, Vector3 arrive, float t)
    {
        float t2 = t * t, t3 = t2 * t;
        return from * (2 * t3 - 3 * t2 + 1) + leave * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) + arrive * (t3 - t2);
    }

    /// <inheritdoc cref="Hermite(Vector3, Vector3, Vector3, Vector3, float)"/>
    public static float Hermite(float from, float to, float leave, float arrive, float t) =>
        Hermite(new Vector3(from), new(to), new(leave), new(arrive), t).X;
}
