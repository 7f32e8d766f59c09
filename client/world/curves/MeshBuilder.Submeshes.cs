namespace Corvane.World;

// Divides the triangles of the mesh into submeshes, which can have different materials. The caller identifies each submesh by a key.
public sealed partial class MeshBuilder
{
    /// <summary>The triangles of each submesh by its key, as three vertex indices each. The first submesh always has the key 0.</summary>
    readonly OrderedDictionary<int, List<int>> _submeshes = new() { [0] = [] };

    /// <summary>The key of the submesh to which triangles are added.</summary>
    int _submesh;

    /// <summary>Adds all further triangles to another submesh. Triangles from before the first call have the key 0.</summary>
    /// <param name="index">The key of the submesh. It is created if it doesn't exist yet.</param>
    public void SetSubmesh(int index)
    {
        _submeshes.TryAdd(index, []);
        _submesh = index;
    }

    /// <summary>Adds all further triangles to another submesh, until the result is disposed.</summary>
    /// <inheritdoc cref="SetSubmesh"/>
    public SubmeshScopeDisposable SubmeshScope(int index)
    {
        int before = _submesh;
        SetSubmesh(index);
        return new(this, before);
    }

    public readonly struct SubmeshScopeDisposable(MeshBuilder builder, int prevSubmesh) : IDisposable
    {
        public void Dispose() => builder.SetSubmesh(prevSubmesh);
    }

    void AddTriangles(params ReadOnlySpan<int> indices) => _submeshes[_submesh].AddRange(indices);
}
