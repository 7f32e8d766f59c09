namespace Corvane.World;

/// <summary>A flat piece of ground with a rounded outline. It can be drawn, or only used to test which points are inside.</summary>
public class SimpleArea : Component, IArea, IEditable
{
    Vector3[]? _curvePoints;
    Mesh? _mesh;

    /// <summary>The outline, relative to the object. Each corner has three entries: control point, corner, control point.</summary>
    /// <remarks>After a change, call <see cref="UpdateMesh"/> to draw the area again.</remarks>
    public Vector3[] points
    {
        get;
        set
        {
            field = value;
            _curvePoints = null;
        }
    } = [];

    /// <summary>The coarseness of the drawn outline. Larger values give fewer points.</summary>
    public float step { get; init; } = .2f;

    /// <summary>The points of the drawn outline, without duplicates. <see cref="UpdateMesh"/> applies changed entries of <see cref="points"/>.</summary>
    public Vector3[] CurvePoints => _curvePoints ??= [.. SampleOutline()];

    /// <summary>Draws the current outline, and shows it with the renderer of this object, if it has one.</summary>
    public void UpdateMesh()
    {
        // Entries of the array may have changed.
        _curvePoints = null;
        _mesh ??= Own(new Mesh(Object.Name));
        FillMesh(_mesh);
        Object.Get<MeshRenderer>()?.Mesh = _mesh;
    }

    // The first two methods belong to IArea. The third is for derived classes that are also an IUpdatableMesh, which is drawn when its scene has loaded.
    public virtual void SetPoints(Vector3[] newPoints) => points = newPoints;
    public virtual void SetDirty() => UpdateMesh();
    public void Refresh() => UpdateMesh();

    /// <summary>Replaces an outline that has fewer than two corners with a round one, and draws it. Returns whether this was necessary.</summary>
    public bool TryValidate()
    {
        const int EntriesPerCorner = 3;
        if (points.Length >= 2 * EntriesPerCorner)
            return false;
        points = [new(-1, 0, 1), new(0, 0, 1), new(1, 0, 1), new(1, 0, -1), new(0, 0, -1), new(-1, 0, -1)];
        UpdateMesh();
        return true;
    }

    /// <summary>Draws the area into an existing mesh, which becomes empty if the outline is too short.</summary>
    public void FillMesh(Mesh mesh)
    {
        mesh.Clear();
        if (CurvePoints.Length < 3)
            return;
        var (vertices, triangles) = MeshBuilder.GetMeshData(CurvePoints, TransformMeshPoint);
        mesh.SetPositions([.. vertices]);
        mesh.SetTriangles([.. triangles]);
        mesh.SetUV(0, [.. CalculateUV(vertices)]);
        mesh.ComputeNormals();
    }

    /// <summary>Converts a point of the outline to a vertex. This undoes the object's rotation and scale, which don't apply to outlines.</summary>
    public Vector3 TransformMeshPoint(Vector3 point) => Object.ToLocal(point + Object.WorldPosition);

    /// <summary>Returns whether a point is inside the outline, as seen from above. The point is relative to the object.</summary>
    public bool IsPointIn(Vector2 point) => IsPointInPolygon(point, CurvePoints);

    /// <summary>Returns whether a point is inside a polygon, as seen from above. Points on the lower and left edges count as inside.</summary>
    public static bool IsPointInPolygon(Vector2 point, IReadOnlyList<Vector3> outline)
    {
        // A point is inside if the number of edges on its right side is odd.
        bool isInside = false;
        float x = point.X, z = point.Y;
        for (int i = 0, before = outline.Count - 1; i < outline.Count; before = i++)
        {
            Vector3 to = outline[i], from = outline[before];
            bool isBeside = z < from.Z != z < to.Z;
            if (isBeside && x < to.X + (z - to.Z) * (from.X - to.X) / (from.Z - to.Z))
                isInside = !isInside;
        }
        return isInside;
    }

    protected virtual IEnumerable<Vector3> SampleOutline() => MeshBuilder.GetCurvePoints(points, step, isLoop: true);

    /// <summary>Returns the texture coordinates of each vertex. They are 0 unless a derived class needs them.</summary>
    protected virtual IReadOnlyList<Vector4> CalculateUV(IReadOnlyList<Vector3> vertices) => new Vector4[vertices.Count];
}
