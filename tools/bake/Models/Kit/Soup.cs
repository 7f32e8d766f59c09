namespace Corvane.Bake.Models;

/// <summary>A list of triangles that don't share corners. Each corner has a normal and a colour, and each triangle belongs to a part of the model.</summary>
sealed class Soup
{
    /// <summary>The value in <see cref="Parts"/> for triangles that are invisible, but darken others.</summary>
    public const int Unseen = -1;

    public List<Vector3> Positions { get; } = [];
    public List<Vector3> Normals { get; } = [];
    public List<Paint> Paints { get; } = [];

    /// <summary>The index of each triangle's part.</summary>
    public List<int> Parts { get; } = [];

    public int Count => Parts.Count;

    public void Add(Vector3 a, Vector3 b, Vector3 c, Paint paint, int part)
    {
        var normal = Vector3.Cross(b - a, c - a);
        float length = normal.Length();
        if (length < 1e-9f)
            return;
        normal /= length;
        Add((a, normal), (b, normal), (c, normal), paint, part);
    }

    public void Add((Vector3 At, Vector3 Normal) a, (Vector3 At, Vector3 Normal) b, (Vector3 At, Vector3 Normal) c, Paint paint, int part)
    {
        foreach (var (at, normal) in (ReadOnlySpan<(Vector3, Vector3)>)[a, b, c])
        {
            Positions.Add(at);
            Normals.Add(normal);
            Paints.Add(paint);
        }
        Parts.Add(part);
    }

    /// <summary>Smooths edges, so that round shapes don't show their facets.</summary>
    /// <param name="start">The index of the first corner to change.</param>
    /// <param name="degrees">Edges stay visible if the normals of their faces differ by more than this.</param>
    public void Smooth(int start, float degrees)
    {
        float flattest = MathF.Cos(degrees * MathF.PI / 180);
        var meeting = new Dictionary<Vector3, List<int>>();
        for (int i = start; i < Positions.Count; i++)
        {
            var key = Vector3.Round(Positions[i] * 2000);
            if (!meeting.TryGetValue(key, out var corners))
                meeting[key] = corners = [];
            corners.Add(i);
        }
        var flat = Normals.GetRange(start, Normals.Count - start);
        foreach (var corners in meeting.Values)
            foreach (int i in corners)
            {
                var sum = Vector3.Zero;
                foreach (int j in corners)
                    if (Vector3.Dot(flat[i - start], flat[j - start]) >= flattest)
                        sum += flat[j - start];
                Normals[i] = Vector3.Normalize(sum);
            }
    }
}
