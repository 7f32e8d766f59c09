/*
 * Checks the index order, direction and area of the meshes and outlines that MeshBuilder,
 * Triangulator and MeshUtils make. The strip and submesh tests collect vertices in a builder, move
 * them to a Mesh with FillMesh and compare the exact indices. The polygon tests compare areas,
 * directions and corner counts instead, so they don't depend on how a polygon is split. A negative
 * result of MeshUtils.Cross stands for a clockwise triangle, which faces up.
 */
namespace Corvane.Client.Tests;

public sealed class MeshBuilderTests
{
    /// <summary>
    /// Inner and outer corners alternate, so the outline is concave. Its area is 24: a square of 36
    /// minus four notches of 3 each.
    /// </summary>
    static readonly Vector2[] Star = [new(0, 0), new(3, 1), new(6, 0), new(5, 3), new(6, 6), new(3, 5), new(0, 6), new(1, 3)];

    [Fact]
    public void StripsJoinTheirSections()
    {
        var builder = new MeshBuilder();
        builder.StartPair();
        for (int z = 0; z < 3; z++)
            builder.AddPair(new(0, 0, z), new(1, 0, z), Vector3.UnitY, default, default, Color.White);
        Mesh? mesh = null;

        Assert.Null(builder.FillMesh(ref mesh));
        // Pair n has the vertices 2n and 2n + 1, and two neighbouring pairs make two triangles.
        Assert.Equal([0, 2, 1, 2, 3, 1, 2, 4, 3, 4, 5, 3], mesh!.Triangles());
        Assert.True(TurnsClockwise(mesh));

        // The indices start at 0 again although the builder and the mesh are reused, so FillMesh
        // must have emptied the builder. AddPairHeight adds four vertices per section, which gives
        // three quads between two sections.
        builder.StartPair();
        builder.AddPairHeight(default, new(1, 0, 0), 1, .2f, Vector3.UnitY, default, default, Color.White);
        builder.AddPairHeight(new(0, 0, 1), new(1, 0, 1), 1, .2f, Vector3.UnitY, default, default, Color.White);
        builder.FillMesh(ref mesh);
        Assert.Equal([0, 1, 4, 4, 1, 5, 1, 2, 5, 5, 2, 6, 2, 3, 6, 6, 3, 7], mesh!.Triangles());
    }

    [Fact]
    public void TrianglesGoToTheChosenSubmesh()
    {
        var builder = new MeshBuilder();
        void Add() => builder.AddTriangle(default, Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY, Color.White, default, default, default);
        Add();
        using (builder.SubmeshScope(3))
            Add();
        Add();
        Mesh? mesh = null;

        // Submesh 3 becomes the mesh's submesh 1, because only used submeshes are kept. The
        // returned list maps the new indices to the chosen numbers.
        Assert.Equal([0, 3], builder.FillMesh(ref mesh)!);
        Assert.Equal([0, 1, 2, 6, 7, 8], mesh!.Triangles(0));
        Assert.Equal([3, 4, 5], mesh.Triangles(1));
    }

    /// <summary>An outline can be clockwise or counter-clockwise. In both cases, the triangles must face up and have the total area of the outline.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OutlineIsFilledInBothDirections(bool backwards)
    {
        var outline = backwards ? Star.Reverse().ToArray() : Star;

        var (vertexes, indices) = MeshBuilder.GetMeshData([.. outline.Select(point => point.ToVector3(lastValue: 5))]);

        // A polygon with n corners splits into n - 2 triangles, here 6 with 18 indices.
        Assert.Equal(3 * (Star.Length - 2), indices.Count);
        Assert.All(vertexes, vertex => Assert.Equal(0, vertex.Y));
        float area = 0;
        foreach (int[] triangle in indices.Chunk(3))
        {
            float twice = MeshUtils.Cross(vertexes[triangle[0]].ToVector2(), vertexes[triangle[1]].ToVector2(), vertexes[triangle[2]].ToVector2());
            Assert.True(twice < 0);
            area -= twice / 2;
        }
        Assert.Equal(MathF.Abs(new Triangulator(Star).Area()), area, .001f);
    }

    [Fact]
    public void TriangulationOfInvalidPolygonsEnds()
    {
        Assert.Empty(new Triangulator([default, new(1, 0), new(2, 0)]).Triangulate());
        // This outline crosses itself, so it can't give the two triangles (six indices) of a
        // proper quadrilateral.
        Assert.True(new Triangulator([default, new(4, 4), new(4, 0), new(0, 4)]).Triangulate().Length < 6);
        Assert.Empty(new Triangulator([]).Triangulate());
    }

    [Fact]
    public void HullContainsOnlyOuterCorners()
    {
        var random = new Random(4);
        Vector2[] corners = [new(0, 0), new(0, 10), new(10, 10), new(10, 0)];
        Vector2[] points =
        [
            .. corners, new(5, 0), new(10, 5),
            .. Enumerable.Range(0, 50).Select(_ => new Vector2(1 + random.Next(9), 1 + random.Next(9))),
            .. corners
        ];

        var hull = MeshUtils.MakeConvexPolygon(points, new MeshUtils.QuickHullVector2());

        // Sets ignore duplicates and order, so the next two lines check the count and the
        // direction.
        Assert.Equal(corners.ToHashSet(), hull.ToHashSet());
        Assert.Equal(4, hull.Count);
        Assert.True(new Triangulator(hull).Area() < 0);
    }

    static bool TurnsClockwise(Mesh mesh)
    {
        var triangle = mesh.Triangles();
        var positions = mesh.Positions;
        return MeshUtils.Cross(positions[triangle[0]].ToVector2(), positions[triangle[1]].ToVector2(), positions[triangle[2]].ToVector2()) < 0;
    }
}
