using Corvane.World;

namespace Corvane.Farm;

/// <summary>A cross-section of a wall, described by its two points on the ground.</summary>
/// <param name="Right">The point on the right side, seen in the direction of the wall.</param>
/// <param name="Left">The point on the left side.</param>
/// <param name="Distance">The distance from the start of the wall, in world units.</param>
readonly record struct WallSection(Vector3 Right, Vector3 Left, float Distance)
{
    /// <summary>Returns the cross-sections at both ends of each straight part of a wall. Neighbouring parts don't share them, so corners stay sharp.</summary>
    /// <param name="loop">Whether the wall also connects the last point with the first. See <see cref="IsLoop"/>.</param>
    public static List<WallSection> Create(Vector3[] points, float width, bool loop)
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
            // Repeats the first section to close the ring. Its texture coordinate continues from the end of the wall.
            sections.Add(sections[0] with { Distance = distance });
        return sections;
    }

    /// <summary>Returns <paramref name="wanted"/>, or false if the wall has too few points for a closed ring.</summary>
    public static bool IsLoop(Vector3[] points, bool wanted) => wanted && points.Length > 2;

    /// <summary>Adds a wall to a mesh. The texture's first coordinate runs along the wall, the second from one side over the top to the other.</summary>
    /// <param name="uvshift">The fraction of the texture that each side of the wall covers. The top covers the rest.</param>
    public static void AddWall(MeshBuilder builder, IEnumerable<WallSection> sections, float height, float uvshift)
    {
        builder.StartPair();
        foreach (var (right, left, distance) in sections)
            builder.AddPairHeight(right, left, height, uvshift, Vector3.UnitY, new(distance, 0, 0, 0), new(distance, 1, 0, 0), Color.White);
    }
}
