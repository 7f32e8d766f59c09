using Engine.Formats;

namespace Engine;

/// <summary>A model that consists of rigid parts, with its movements. Each object built from it has its own parts, but all share the same meshes.</summary>
public sealed class Model : ObjectTemplate
{
    /// <summary>A part with its meshes. The data from the file isn't kept, because the triangles would then be in memory twice.</summary>
    sealed record Part(string Name, int Parent, Vector3 Position, Mesh? Mesh, Mesh? FarMesh);

    readonly Part[] _parts;

    /// <summary>Creates a model from the data of its file. Any thread may do this.</summary>
    public Model(string name, ModelData data)
    {
        Name = name;
        bool isOnePiece = data.Parts.Count(part => part.Mesh != null) == 1;
        var meshes = new Dictionary<MeshData, Mesh>(ReferenceEqualityComparer.Instance);
        _parts = [.. data.Parts.Select(part => new Part(part.Name, part.Parent, part.Position,
            MeshOf(meshes, part.Mesh, isOnePiece ? name : $"{name}/{part.Name}"), MeshOf(meshes, part.FarMesh, $"{name}/{part.Name}/far")))];
        Clips = [.. data.Movements.Select(movement => new ModelClip($"{name}/{movement.Name}", movement))];
        Bounds = data.Bounds;
    }

    /// <summary>The box around the model when all parts are at rest.</summary>
    public Bounds Bounds { get; }

    public IReadOnlyList<ModelClip> Clips { get; }

    /// <summary>Returns a movement by its name in the model's file, such as "walk". Returns null if the model has no such movement.</summary>
    public ModelClip? Clip(string movement) => Clips.FirstOrDefault(clip => clip.Name.AsSpan(Name.Length + 1).SequenceEqual(movement));

    /// <summary>Builds a detached object that shows the model. Clips move it through its component <see cref="ModelParts"/>.</summary>
    public SceneObject Build()
    {
        var parts = new SceneObject[_parts.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            var part = _parts[i];
            parts[i] = new SceneObject(part.Name) { Position = part.Position };
            if (part.Mesh != null)
                parts[i].Add(new MeshRenderer { Mesh = part.Mesh, FarMesh = part.FarMesh });
            if (part.Parent >= 0)
                parts[part.Parent].AddChild(parts[i]);
        }
        return new SceneObject(Name) { Components = [new ModelParts(parts) { Model = this }], Children = [parts[0]] };
    }

    /// <summary>Makes an existing renderer show this model. Only for models in which a single part has a mesh.</summary>
    public void ShowOn(MeshRenderer renderer)
    {
        var piece = _parts.Single(part => part.Mesh != null);
        (renderer.Mesh, renderer.FarMesh) = (piece.Mesh, piece.FarMesh);
    }

    public override Task<SceneObject> BuildAsync() => Task.FromResult(Build());

    protected override void OnDispose()
    {
        foreach (var mesh in Meshes)
            mesh.Dispose();
        foreach (var clip in Clips)
            clip.Dispose();
    }

    /// <summary>The meshes of the model in full detail, with their positions when all parts are at rest.</summary>
    internal IEnumerable<(Mesh Mesh, Vector3 At)> Pieces
    {
        get
        {
            var positions = new Vector3[_parts.Length];
            for (int i = 0; i < _parts.Length; i++)
            {
                var part = _parts[i];
                positions[i] = part.Position + (part.Parent >= 0 ? positions[part.Parent] : default);
                if (part.Mesh != null)
                    yield return (part.Mesh, positions[i]);
            }
        }
    }

    internal IEnumerable<Mesh> Meshes => _parts.SelectMany(part => new[] { part.Mesh, part.FarMesh }).OfType<Mesh>().Distinct();

    /// <summary>Returns the mesh for the given data, or null if there is no data. Parts that share data in the file also share the mesh.</summary>
    static Mesh? MeshOf(Dictionary<MeshData, Mesh> known, MeshData? data, string name)
    {
        if (data == null)
            return null;
        if (known.TryGetValue(data, out var mesh))
            return mesh;
        mesh = known[data] = new Mesh(name);
        mesh.SetPositions(data.Positions);
        mesh.SetNormals(data.Normals);
        mesh.SetColors(data.Colors);
        if (data.UV != null)
            mesh.SetUV(0, data.UV);
        mesh.SetTriangles(data.Triangles);
        return mesh;
    }
}
