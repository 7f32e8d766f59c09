namespace Engine;

/// <summary>Hit from the front of its triangles only.</summary>
public sealed class MeshCollider : Collider
{
    Mesh? _mesh;

    public Mesh? Mesh
    {
        get => _mesh.Alive();
        set
        {
            _mesh = value;
            ForgetBounds();
        }
    }

    private protected override Bounds Extent => Mesh?.Bounds ?? Bounds.Empty;

    private protected override bool HitLocal(Ray ray, out float distance)
    {
        distance = float.PositiveInfinity;
        var positions = Mesh!.Positions;
        for (int submesh = 0; submesh < _mesh!.SubmeshCount; submesh++)
        {
            var triangles = _mesh.Triangles(submesh);
            for (int i = 0; i + 2 < triangles.Length; i += 3)
                if (MeetsFront(ray, positions[triangles[i]], positions[triangles[i + 1]], positions[triangles[i + 2]], out float at) && at < distance)
                    distance = at;
        }
        return distance < float.PositiveInfinity;
    }

    private protected override bool OverlapsWorld(in ConvexShape box)
    {
        ref readonly var toWorld = ref Object.LocalToWorld;
        var positions = Mesh!.Positions;
        for (int submesh = 0; submesh < _mesh!.SubmeshCount; submesh++)
        {
            var triangles = _mesh.Triangles(submesh);
            for (int i = 0; i + 2 < triangles.Length; i += 3)
                if (box.Touches(ConvexShape.Triangle(
                    Vector3.Transform(positions[triangles[i]], toWorld),
                    Vector3.Transform(positions[triangles[i + 1]], toWorld),
                    Vector3.Transform(positions[triangles[i + 2]], toWorld))))
                    return true;
        }
        return false;
    }

    static bool MeetsFront(Ray ray, Vector3 a, Vector3 b, Vector3 c, out float distance)
    {
        distance = 0;
        Vector3 ab = b - a, ac = c - a;
        // Clockwise as the viewer sees it, the normal looks at the viewer.
        var normal = Vector3.Cross(ab, ac);
        float against = -Vector3.Dot(ray.Direction, normal);
        if (against <= 0)
            return false;
        var offset = ray.Origin - a;
        distance = Vector3.Dot(offset, normal) / against;
        var across = Vector3.Cross(offset, ray.Direction);
        float u = Vector3.Dot(ac, across), v = -Vector3.Dot(ab, across);
        return distance > 0 && u >= 0 && v >= 0 && u + v <= against;
    }
}
