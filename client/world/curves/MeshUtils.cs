namespace Corvane.World;

/// <summary>Computes convex outlines around points.</summary>
public static class MeshUtils
{
    /// <summary>Compares the positions of points for <see cref="MakeConvexPolygon"/>.</summary>
    public abstract class QuickHullProvider<T>
    {
        /// <summary>Returns whether a point is left (1) or right (-1) of the line from <paramref name="p1"/> to <paramref name="p2"/>, or on it (0).</summary>
        public abstract int Side(T p1, T p2, T p);

        /// <summary>Returns a value that grows with the distance of <paramref name="p"/> from the line through the other two points.</summary>
        public abstract float Distance(T p1, T p2, T p);

        public abstract float SortValue(T p);

        protected static int SideV2(Vector2 p1, Vector2 p2, Vector2 p) => MathF.Sign(Cross(p1, p2, p));

        protected static float DistanceV2(Vector2 p1, Vector2 p2, Vector2 p) => MathF.Abs(Cross(p1, p2, p));
    }

    public sealed class QuickHullVector2 : QuickHullProvider<Vector2>
    {
        public override int Side(Vector2 p1, Vector2 p2, Vector2 p) => SideV2(p1, p2, p);
        public override float Distance(Vector2 p1, Vector2 p2, Vector2 p) => DistanceV2(p1, p2, p);
        public override float SortValue(Vector2 p) => p.X;
    }

    /// <summary>Compares points as seen from above: their height is ignored.</summary>
    public sealed class QuickHullVector3 : QuickHullProvider<Vector3>
    {
        public override int Side(Vector3 p1, Vector3 p2, Vector3 p) => SideV2(p1.ToVector2(), p2.ToVector2(), p.ToVector2());
        public override float Distance(Vector3 p1, Vector3 p2, Vector3 p) => DistanceV2(p1.ToVector2(), p2.ToVector2(), p.ToVector2());
        public override float SortValue(Vector3 p) => p.X;
    }

    /// <summary>Returns the convex outline around the points, in clockwise order. Up to three points are returned as they are.</summary>
    public static List<T> MakeConvexPolygon<T>(T[] points, QuickHullProvider<T> provider)
    {
        if (points.Length < 4)
            return [.. points];
        T first = points.MinBy(provider.SortValue)!, last = points.MaxBy(provider.SortValue)!;
        List<T> hull = [first, last];
        CreateHull(first, last, [.. points.Where(point => provider.Side(first, last, point) > 0)], hull, provider);
        CreateHull(last, first, [.. points.Where(point => provider.Side(first, last, point) < 0)], hull, provider);
        return hull;
    }

    /// <summary>Extends the outline between two of its points, so that it encloses the points outside.</summary>
    static void CreateHull<T>(T a, T b, List<T> outside, List<T> hull, QuickHullProvider<T> provider)
    {
        if (outside.Count == 0)
            return;
        var far = outside.MaxBy(point => provider.Distance(a, b, point))!;
        hull.Insert(hull.IndexOf(b), far);
        CreateHull(a, far, outside.FindAll(point => provider.Side(a, far, point) > 0), hull, provider);
        CreateHull(far, b, outside.FindAll(point => provider.Side(far, b, point) > 0), hull, provider);
    }

    /// <summary>Returns twice the area of the triangle. It is positive if the corners run counter-clockwise.</summary>
    internal static float Cross(Vector2 p1, Vector2 p2, Vector2 p) => (p2.X - p1.X) * (p.Y - p1.Y) - (p2.Y - p1.Y) * (p.X - p1.X);
}
