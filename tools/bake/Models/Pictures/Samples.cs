namespace Corvane.Bake.Models;

/// <summary>Finds the nearest triangle at each sample point of a picture. Each pixel has several sample points.</summary>
sealed class Samples(int side)
{
    readonly (int Triangle, float Depth)[] _nearest = [.. Enumerable.Repeat((-1, float.MaxValue), side * side)];

    public int Side => side;

    /// <summary>The index of the nearest triangle at a sample point, and its distance. The index is -1 if no triangle is there.</summary>
    public (int Triangle, float Depth) this[int x, int y] => _nearest[y * side + x];

    /// <summary>Adds a triangle, unless its back faces the viewer. The corners' x and y are in sample points, and z is the distance from the viewer.</summary>
    public void Add(int triangle, Vector3 a, Vector3 b, Vector3 c)
    {
        float area = Cross(a, b, c.X, c.Y);
        if (area <= 0)
            return;
        int left = Math.Max(0, (int)MathF.Min(a.X, MathF.Min(b.X, c.X))), right = Math.Min(side - 1, (int)MathF.Max(a.X, MathF.Max(b.X, c.X)));
        int top = Math.Max(0, (int)MathF.Min(a.Y, MathF.Min(b.Y, c.Y))), bottom = Math.Min(side - 1, (int)MathF.Max(a.Y, MathF.Max(b.Y, c.Y)));
        for (int y = top; y <= bottom; y++)
            for (int x = left; x <= right; x++)
            {
                // These are the weights of the corners at this point. Outside the triangle, at least one of them is negative.
                float weightA = Cross(b, c, x + .5f, y + .5f) / area, weightB = Cross(c, a, x + .5f, y + .5f) / area, weightC = 1 - weightA - weightB;
                if (weightA < 0 || weightB < 0 || weightC < 0)
                    continue;
                float depth = a.Z * weightA + b.Z * weightB + c.Z * weightC;
                ref var nearest = ref _nearest[y * side + x];
                if (depth < nearest.Depth)
                    nearest = (triangle, depth);
            }
    }

    static float Cross(Vector3 from, Vector3 to, float x, float y) => (to.X - from.X) * (y - from.Y) - (to.Y - from.Y) * (x - from.X);
}
