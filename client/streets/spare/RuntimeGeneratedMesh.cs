namespace Corvane.Streets;

/// <summary>Builds its mesh when it comes into the scene, instead of bringing it along.</summary>
public abstract class RuntimeGeneratedMesh : Component, IEditable
{
    protected Mesh? mesh { get; private set; }

    /// <inheritdoc/>
    public virtual void DoValidate() => Recalculate();

    protected override void OnCreate()
    {
        Recalculate();
        Object.GetOrAdd<MeshRenderer>().Mesh = mesh;
    }

    protected override void OnDestroy() => mesh?.Dispose();

    /// <summary>Empties the mesh; who derives fills it then.</summary>
    protected virtual void Recalculate()
    {
        mesh ??= new Mesh(Object.Name);
        mesh.Clear();
    }

    /// <summary>The first two points are one side, the others the side across from it.</summary>
    protected static void AddQuad(List<Vector3> vertices, List<int> indices, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
    {
        int first = vertices.Count;
        vertices.AddRange([p0, p1, p2, p3]);
        indices.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
    }
}
