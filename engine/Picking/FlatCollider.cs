namespace Engine;

/// <summary>A flat shape in the object's xy plane, such as that of a sprite. It is described by closed outlines and can be hit from both sides.</summary>
/// <remarks>An outline inside another one is a hole.</remarks>
public sealed class FlatCollider : Collider
{
    Vector2[][] _outlines = [];

    public void SetOutlines(params ReadOnlySpan<Vector2[]> outlines)
    {
        _outlines = outlines.ToArray();
        ForgetBounds();
    }

    /// <summary>Returns whether a world position lies inside the shape, seen along the object's z axis. The distance from the plane doesn't matter.</summary>
    public bool Contains(Vector3 worldPoint) => Holds(ToLocal(worldPoint).AsVector2());

    private protected override Bounds Extent
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var outline in _outlines)
                foreach (var point in outline)
                    bounds = bounds.Join(new(new(point, 0), new(point, 0)));
            return bounds;
        }
    }

    private protected override bool HitLocal(Ray ray, out float distance)
    {
        distance = ray.Direction.Z == 0 ? -1 : -ray.Origin.Z / ray.Direction.Z;
        return distance > 0 && Holds(ray.At(distance).AsVector2());
    }

    private protected override bool OverlapsWorld(in ConvexShape box)
    {
        ref readonly var toWorld = ref Object.LocalToWorld;
        foreach (var outline in _outlines)
            for (int i = 0; i < outline.Length; i++)
            {
                var from = Vector3.Transform(new Vector3(outline[i], 0), toWorld);
                var to = Vector3.Transform(new Vector3(outline[(i + 1) % outline.Length], 0), toWorld);
                if (box.Touches(ConvexShape.Triangle(from, to, to)))
                    return true;
            }
        // No outline touches the box, so its cross-section in the shape's plane is completely inside or outside the shape, and testing one point is enough.
        return CutWithPlane(box) is { } point && Holds(point);
    }

    Vector2? CutWithPlane(in ConvexShape box)
    {
        foreach (var (from, to) in box.Lines)
        {
            Vector3 a = ToLocal(from), b = ToLocal(to);
            if (a.Z * b.Z <= 0 && a.Z != b.Z)
                return Vector3.Lerp(a, b, a.Z / (a.Z - b.Z)).AsVector2();
        }
        return null;
    }

    bool Holds(Vector2 point)
    {
        bool inside = false;
        foreach (var outline in _outlines)
            for (int i = 0, last = outline.Length - 1; i < outline.Length; last = i++)
            {
                Vector2 a = outline[i], b = outline[last];
                if (a.Y > point.Y != b.Y > point.Y && point.X < a.X + (point.Y - a.Y) / (b.Y - a.Y) * (b.X - a.X))
                    inside = !inside;
            }
        return inside;
    }
}
