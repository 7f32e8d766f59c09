namespace Engine;

/// <summary>Closed outlines in the object's xy plane: the shape of a flat picture.</summary>
/// <remarks>An outline inside another one cuts a hole. Hit from both sides.</remarks>
public sealed class FlatCollider : Collider
{
    Vector2[][] _outlines = [];

    public void SetOutlines(params ReadOnlySpan<Vector2[]> outlines)
    {
        _outlines = outlines.ToArray();
        ForgetBounds();
    }

    /// <summary>Looks along the object's z axis: how far the point lies before or behind the plane doesn't matter.</summary>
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
        // No border touches the box, so where it cuts the plane it is inside altogether or outside.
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
