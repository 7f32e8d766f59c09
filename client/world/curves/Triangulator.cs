namespace Corvane.World;

/// <summary>Divides a polygon into triangles by cutting off one corner after another. The polygon must not have holes or cross itself.</summary>
public sealed class Triangulator(IReadOnlyList<Vector2> points)
{
    /// <summary>Returns the area of the polygon. It is positive if the points run counter-clockwise, otherwise negative.</summary>
    public float Area()
    {
        float area = 0;
        for (int i = 0; i < points.Count; i++)
        {
            Vector2 from = points[i], to = points[(i + 1) % points.Count];
            area += from.X * to.Y - to.X * from.Y;
        }
        return area / 2;
    }

    /// <summary>Returns three indices for each triangle, clockwise. If the polygon crosses itself, triangles are missing.</summary>
    public int[] Triangulate()
    {
        var left = Enumerable.Range(0, points.Count).ToList();
        if (Area() <= 0)
            left.Reverse();
        var triangles = new List<int>();
        for (int corner = left.Count - 1, tries = 2 * left.Count; left.Count > 2 && tries > 0; tries--)
        {
            int before = corner % left.Count, tip = (before + 1) % left.Count, after = (tip + 1) % left.Count;
            corner = tip;
            if (!IsEar(left, before, tip, after))
                continue;
            triangles.AddRange([left[before], left[tip], left[after]]);
            left.RemoveAt(tip);
            tries = 2 * left.Count + 1;
        }
        triangles.Reverse();
        return [.. triangles];
    }

    /// <summary>Whether a corner can be cut off: it points outwards, and no other corner is inside its triangle.</summary>
    bool IsEar(List<int> left, int before, int tip, int after)
    {
        Vector2 a = points[left[before]], b = points[left[tip]], c = points[left[after]];
        if (MeshUtils.Cross(a, b, c) <= 0)
            return false;
        for (int i = 0; i < left.Count; i++)
            if (i != before && i != tip && i != after && IsInside(a, b, c, points[left[i]]))
                return false;
        return true;
    }

    /// <summary>Whether a point is inside a triangle or on its edge.</summary>
    static bool IsInside(Vector2 a, Vector2 b, Vector2 c, Vector2 point) =>
        MeshUtils.Cross(b, c, point) >= 0 && MeshUtils.Cross(a, b, point) >= 0 && MeshUtils.Cross(c, a, point) >= 0;
}
