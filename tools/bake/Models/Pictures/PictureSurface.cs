using Engine.Formats;

namespace Corvane.Bake.Models;

/// <summary>The triangles of a model that are visible in its picture. Three consecutive corners form a triangle.</summary>
sealed class PictureSurface
{
    readonly List<Vector3> _positions = [], _normals = [], _colors = [];

    public PictureSurface(ModelData model)
    {
        var parts = model.Parts;
        var positions = new Vector3[parts.Count];
        var isHidden = new bool[parts.Count];
        for (int i = 0; i < parts.Count; i++)
        {
            // The first part has no parent. All others follow theirs.
            var part = parts[i];
            positions[i] = part.Position + (i > 0 ? positions[part.Parent] : default);
            // The eyes behind a window are part of the model, but not of its picture.
            isHidden[i] = part.Name == Mechanics.WatcherPart || i > 0 && isHidden[part.Parent];
            if (!isHidden[i] && part.Mesh is { } mesh)
                Add(mesh, positions[i]);
        }
    }

    /// <summary>The positions of all corners, relative to the model.</summary>
    public IReadOnlyList<Vector3> Positions => _positions;

    /// <summary>Returns the colour and the normal at a point of a triangle, interpolated between its corners.</summary>
    public (Vector3 Color, Vector3 Normal) At(int triangle, Vector3 point)
    {
        int a = triangle * 3, b = a + 1, c = a + 2;
        Vector3 sideB = _positions[b] - _positions[a], sideC = _positions[c] - _positions[a], position = point - _positions[a];
        var area = Vector3.Cross(sideB, sideC);
        float whole = Vector3.Dot(area, area);
        float weightB = Vector3.Dot(Vector3.Cross(position, sideC), area) / whole, weightC = Vector3.Dot(Vector3.Cross(sideB, position), area) / whole;
        Vector3 Mix(List<Vector3> values) => values[a] * (1 - weightB - weightC) + values[b] * weightB + values[c] * weightC;
        return (Mix(_colors), Vector3.Normalize(Mix(_normals)));
    }

    void Add(MeshData mesh, Vector3 position)
    {
        foreach (int corner in mesh.Triangles)
        {
            var color = mesh.Colors[corner];
            _positions.Add(mesh.Positions[corner] + position);
            _normals.Add(mesh.Normals[corner]);
            _colors.Add(new(color.R, color.G, color.B));
        }
    }
}
