namespace Engine;

/// <summary>Intersection tests for axis-aligned boxes.</summary>
static class BoxShape
{
    /// <summary>Returns whether a line hits the box, and the distances at which it enters and leaves. Distances behind the ray's origin are negative.</summary>
    public static bool Meets(in Bounds box, Ray ray, out float near, out float far)
    {
        // If the direction is 0 on an axis, the division gives infinities, with which the comparisons below still work.
        Vector3 a = (box.Min - ray.Origin) / ray.Direction, b = (box.Max - ray.Origin) / ray.Direction;
        Vector3 enter = Vector3.MinNative(a, b), leave = Vector3.MaxNative(a, b);
        near = MathF.Max(enter.X, MathF.Max(enter.Y, enter.Z));
        far = MathF.Min(leave.X, MathF.Min(leave.Y, leave.Z));
        return near <= far && !box.IsEmpty;
    }

    public static bool Touch(in Bounds a, in Bounds b) =>
        a.Min.X <= b.Max.X && b.Min.X <= a.Max.X && a.Min.Y <= b.Max.Y && b.Min.Y <= a.Max.Y && a.Min.Z <= b.Max.Z && b.Min.Z <= a.Max.Z;
}
