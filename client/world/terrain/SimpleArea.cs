namespace Corvane.World;

/// <summary>A flat piece of ground within a rounded outline: drawn as a mesh, or only asked what lies inside.</summary>
public class SimpleArea : Component, IArea, IEditable
{
    Vector3[]? _curvePoints;
    Mesh? _mesh;

    /// <summary>The outline: for each corner the control point before it, the corner, and the one after it, seen from the object's position.</summary>
    public Vector3[] points { get; set => SetPoints(ref field, value); } = [];

    /// <summary>From one point of the drawn outline to the next. Straight stretches need none.</summary>
    public float step { get; init; } = .2f;

    /// <summary>The drawn outline, each point once.</summary>
    public Vector3[] CurvePoints => _curvePoints ??= [.. SampleOutline()];

    public virtual void SetDirty() => UpdateMesh();

    public virtual void SetPoints(Vector3[] newPoints) => points = newPoints;

    /// <summary>Draws it anew, in the renderer of this object.</summary>
    public void UpdateMesh()
    {
        _curvePoints = null;
        var before = _mesh;
        _mesh = new Mesh(Object.Name);
        FillMesh(_mesh);
        if (Object.Get<MeshRenderer>() is { } renderer)
            renderer.Mesh = _mesh;
        before?.Dispose();
    }

    /// <summary>Gives an area that has no shape a round one.</summary>
    /// <returns>False for an area that has one.</returns>
    public bool TryValidate()
    {
        if (points.Length > 5)
            return false;
        points = [new(-1, 0, 1), new(0, 0, 1), new(1, 0, 1), new(1, 0, -1), new(0, 0, -1), new(-1, 0, -1)];
        UpdateMesh();
        return true;
    }

    public void FillMesh(Mesh mesh)
    {
        if (CurvePoints.Length < 3)
            return;
        var (vertices, indices) = MeshBuilder.GetMeshData(CurvePoints, TransformMeshPoint);
        var builder = new MeshBuilder(hasNormal: true);
        builder.AddPoints(vertices, indices, CalculateUV(vertices), Color.White);
        builder.FillMesh(ref mesh!, recalculateNormals: true);
    }

    /// <summary>Outlines don't turn with their object.</summary>
    public Vector3 TransformMeshPoint(Vector3 point) => Object.ToLocal(point + Object.WorldPosition);

    /// <summary>As seen from above, by the points as they stand: the object must lie at the world's middle.</summary>
    public bool IsPointIn(Vector2 point) => IsPointInPolygon(point, CurvePoints);

    /// <summary>Its lower and left borders belong to a polygon.</summary>
    public static bool IsPointInPolygon(Vector2 point, IReadOnlyList<Vector3> outline)
    {
        bool isInside = false;
        for (int i = 0, before = outline.Count - 1; i < outline.Count; before = i++)
        {
            Vector3 to = outline[i], from = outline[before];
            if (point.Y < from.Z != point.Y < to.Z && point.X < to.X + (point.Y - to.Z) * (from.X - to.X) / (from.Z - to.Z))
                isInside = !isInside;
        }
        return isInside;
    }

    protected virtual IEnumerable<Vector3> SampleOutline() => MeshBuilder.GetCurvePoints(points, step, isLoop: true);

    /// <summary>Texture coordinates for each vertex; null for plain ground.</summary>
    protected virtual IReadOnlyList<Vector4>? CalculateUV(IReadOnlyList<Vector3> vertices) => null;

    protected override void OnDestroy() => _mesh?.Dispose();

    void SetPoints(ref Vector3[] field, Vector3[] value)
    {
        field = value;
        _curvePoints = null;
    }
}
