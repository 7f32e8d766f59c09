namespace Corvane.Streets;

/// <summary>The base class of components that build their mesh when they are created, instead of storing it with the scene.</summary>
public abstract class RuntimeGeneratedMesh : Component, IEditable
{
    protected Mesh? mesh { get; private set; }

    /// <summary>Builds the mesh again. Call it after changing the component.</summary>
    public virtual void DoValidate() => Recalculate();

    protected override void OnCreate()
    {
        Recalculate();
        Object.GetOrAdd<MeshRenderer>().Mesh = mesh;
    }

    protected override void OnDestroy() => mesh?.Dispose();

    /// <summary>Empties the mesh. Derived classes override this to fill it again.</summary>
    protected virtual void Recalculate()
    {
        mesh ??= new Mesh(Object.Name);
        mesh.Clear();
    }

    /// <summary>Adds a quad. The first two points are one side; the other two are the opposite side, in the same order.</summary>
    protected static void AddQuad(List<Vector3> vertices, List<int> indices, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
    {
        int first = vertices.Count;
        vertices.AddRange([p0, p1, p2, p3]);
        indices.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
    }
}
