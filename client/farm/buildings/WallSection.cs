using Corvane.World;

namespace Corvane.Farm;

/// <summary>A cut through a wall at its foot.</summary>
/// <param name="Right">As seen by who walks along the wall.</param>
/// <param name="Left">The other side.</param>
/// <param name="Distance">From where the wall begins.</param>
readonly record struct WallSection(Vector3 Right, Vector3 Left, float Distance)
{
    /// <summary>Two sections for each piece between neighbouring points. Pieces don't share them, so that corners stay sharp.</summary>
    /// <param name="points">The middle line.</param>
    /// <param name="width">From side to side.</param>
    /// <param name="loop">The last point leads to the first. See <see cref="IsLoop"/>.</param>
    public static List<WallSection> Along(Vector3[] points, float width, bool loop)
    {
        var sections = new List<WallSection>();
        float distance = 0;
        int count = points.Length - (loop ? 0 : 1);
        for (int i = 0; i < count; i++)
        {
            Vector3 from = points[i], to = points[(i + 1) % points.Length];
            var half = CurveExtensions.GetSide(to - from) * (width * .5f);
            sections.Add(new(from - half, from + half, distance));
            distance += Vector3.Distance(from, to);
            sections.Add(new(to - half, to + half, distance));
        }
        if (loop)
            // The texture runs on to the end.
            sections.Add(sections[0] with { Distance = distance });
        return sections;
    }

    /// <summary>Two points can't go around anything.</summary>
    public static bool IsLoop(Vector3[] points, bool wanted) => wanted && points.Length > 2;

    /// <summary>Raises a wall. The texture's first coordinate is the way along it, the second leads over it from side to side.</summary>
    public static void Raise(MeshBuilder builder, IEnumerable<WallSection> sections, float height, float uvshift)
    {
        builder.StartPair();
        foreach (var (right, left, distance) in sections)
            builder.AddPairHeight(right, left, height, uvshift, Vector3.UnitY, new(distance, 0, 0, 0), new(distance, 1, 0, 0), Color.White);
    }
}
