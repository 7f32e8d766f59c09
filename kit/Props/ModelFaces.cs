using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Prepares a model for a line drawing: finds its visible faces, their positions on paper, and the edges that need a line.</summary>
static class ModelFaces
{
    /// <summary>An edge between two visible faces needs a line only if the cosine of the angle between their normals is below this number.</summary>
    const float Flat = .86f;

    /// <summary>A face is hidden if the cosine of the angle between its normal and the viewing direction is above this number.</summary>
    const float Hidden = .02f;

    /// <summary>The direction in which the viewer looks, and the direction from which light falls, in the space of the model.</summary>
    static readonly Vector3 Forward = Vector3.Normalize(new(-.62f, -.62f, 1)), Light = Vector3.Normalize(new(-.3f, 1, -.6f));

    static readonly Vector3 Right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, Forward)), Up = Vector3.Cross(Forward, Right);

    /// <summary>Which line is drawn between two faces.</summary>
    public enum Edge
    {
        None,

        /// <summary>A thin line where two visible faces meet at an angle, or where a face has no neighbour.</summary>
        Crease,

        /// <summary>A thick line where a visible face meets a hidden one, at the outline of the model.</summary>
        Rim,
    }

    /// <summary>Returns the visible faces of a model, the farthest first. The model is centred on a sheet and as large as fits inside the margin.</summary>
    public static List<Face> Project(Model model, Vector2 size, float margin)
    {
        var triangles = GetTriangles(model);
        var normals = GetNormals(triangles);
        var corners = triangles.SelectMany(triangle => new[] { triangle.A, triangle.B, triangle.C }).ToList();
        Vector2 low = new(corners.Min(at => Vector3.Dot(at, Right)), corners.Min(at => Vector3.Dot(at, Up)));
        Vector2 high = new(corners.Max(at => Vector3.Dot(at, Right)), corners.Max(at => Vector3.Dot(at, Up)));
        float scale = MathF.Min((size.X - 2 * margin) / (high.X - low.X), (size.Y - 2 * margin) / (high.Y - low.Y));

        var faces = new List<Face>();
        foreach (var triangle in triangles)
            if (!IsHidden(triangle.Normal))
                faces.Add(ToFace(triangle));
        faces.Sort((a, b) => b.Depth.CompareTo(a.Depth));
        return faces;

        Face ToFace(Triangle triangle)
        {
            var (a, b, c) = triangle;
            float depth = (Vector3.Dot(a, Forward) + Vector3.Dot(b, Forward) + Vector3.Dot(c, Forward)) / 3;
            float light = Math.Clamp(Vector3.Dot(triangle.Normal, Light), 0, 1);
            return new(ToPaper(a), ToPaper(b), ToPaper(c), FindEdge(a, b), FindEdge(b, c), FindEdge(c, a), depth, light);

            Edge FindEdge(Vector3 from, Vector3 to) => GetEdge(triangle.Normal, normals[GetKey(from, to)]);
        }

        SKPoint ToPaper(Vector3 at) => new(
            size.X / 2 + (Vector3.Dot(at, Right) - (low.X + high.X) / 2) * scale,
            size.Y / 2 - (Vector3.Dot(at, Up) - (low.Y + high.Y) / 2) * scale);
    }

    static List<Triangle> GetTriangles(Model model)
    {
        var triangles = new List<Triangle>();
        foreach (var renderer in model.Build().AllBelow<MeshRenderer>())
        {
            if (renderer.Mesh is not { } mesh)
                continue;
            var corners = mesh.Triangles();
            Vector3 Position(int corner) => Vector3.Transform(mesh.Positions[corner], renderer.Object.LocalToWorld);
            for (int i = 0; i < corners.Length; i += 3)
                triangles.Add(new(Position(corners[i]), Position(corners[i + 1]), Position(corners[i + 2])));
        }
        return triangles;
    }

    /// <summary>Returns the normals of all triangles that meet at each edge. The key is that of <see cref="GetKey"/>.</summary>
    static Dictionary<(Vector3, Vector3), List<Vector3>> GetNormals(List<Triangle> triangles)
    {
        var normals = new Dictionary<(Vector3, Vector3), List<Vector3>>();
        foreach (var triangle in triangles)
            foreach (var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)[(triangle.A, triangle.B), (triangle.B, triangle.C), (triangle.C, triangle.A)])
            {
                var key = GetKey(from, to);
                if (!normals.TryGetValue(key, out var list))
                    normals[key] = list = [];
                list.Add(triangle.Normal);
            }
        return normals;
    }

    /// <summary>Returns a key for the edge between two points. It is the same in both directions.</summary>
    static (Vector3, Vector3) GetKey(Vector3 a, Vector3 b)
    {
        // Triangles that share a corner can have slightly different positions for it, because each was transformed on its own.
        static Vector3 Round(Vector3 at) => new(MathF.Round(at.X, 3), MathF.Round(at.Y, 3), MathF.Round(at.Z, 3));
        (a, b) = (Round(a), Round(b));
        return (a.X, a.Y, a.Z).CompareTo((b.X, b.Y, b.Z)) < 0 ? (a, b) : (b, a);
    }

    /// <summary>Returns the line for an edge of a visible face.</summary>
    /// <param name="normal">The normal of the face.</param>
    /// <param name="normals">The normals of all faces at the edge, including this one.</param>
    static Edge GetEdge(Vector3 normal, List<Vector3> normals)
    {
        if (normals.Exists(IsHidden))
            return Edge.Rim;
        bool isOpen = normals.Count == 1;
        return isOpen || normals.Exists(other => Vector3.Dot(other, normal) < Flat) ? Edge.Crease : Edge.None;
    }

    static bool IsHidden(Vector3 normal) => Vector3.Dot(normal, Forward) > Hidden;

    /// <summary>A triangle of the model on paper.</summary>
    /// <param name="Depth">The distance from the viewer. Only comparisons between faces are meaningful.</param>
    /// <param name="Light">How much light the face gets, from 0 to 1.</param>
    public readonly record struct Face(SKPoint A, SKPoint B, SKPoint C, Edge AB, Edge BC, Edge CA, float Depth, float Light);

    readonly record struct Triangle(Vector3 A, Vector3 B, Vector3 C)
    {
        public Vector3 Normal { get; } = Vector3.Normalize(Vector3.Cross(B - A, C - A));
    }
}
