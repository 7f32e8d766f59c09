using static Corvane.World.TerrainCliffGenerator;

namespace Corvane.Client.Tests;

/// <summary>Tests the stone walls around raised ground.</summary>
public sealed class CliffTests
{
    /// <summary>The distance from the centre of a round cliff to its corners, in world units.</summary>
    const float Radius = 3;

    /// <summary>One mesh contains up to six segments. Neighbouring cliffs with the same material share a mesh.</summary>
    [Fact]
    public void CliffsWithTheSameMaterialShareMeshes()
    {
        Material stone = new(Shader.Model), snow = new(Shader.Model);
        Assert.Equal(0, CountMeshes());
        Assert.Equal(2, CountMeshes(CreateRoundCliff(7, stone)));
        Assert.Equal(1, CountMeshes(CreateRoundCliff(3, stone), CreateRoundCliff(3, stone)));
        Assert.Equal(2, CountMeshes(CreateRoundCliff(3, stone), CreateRoundCliff(3, snow)));
        Assert.Equal(0, CountMeshes(CreateRoundCliff(3, stone, isHidden: true)));
    }

    /// <summary>The foot of a cliff is lower than its upper edge, and farther from the centre of the land.</summary>
    [Fact]
    public void FootOfACliffIsOutsideItsEdge()
    {
        var cliff = CreateRoundCliff(8);
        Vector3 top = cliff.GetSegment(0, outline: true)[0], foot = cliff.GetSegment(0, outline: false)[0];
        // The cliff is one unit high. Half of that is above its corners and half below them.
        Assert.Equal(.5f, top.Y);
        Assert.Equal(-.5f, foot.Y);
        // The first corner is at (Radius, 0, 0). By default, the foot of a cliff is half a unit further out.
        Assert.Equal(Radius + .5f, foot.X, 2);
        Assert.Equal(top.Z, foot.Z, 2);
    }

    static int CountMeshes(params TerrainPolygon[] cliffs)
    {
        var generator = new TerrainCliffGenerator();
        generator.polygons.AddRange(cliffs);
        return generator.GenerateStone().Count();
    }

    /// <summary>Creates a cliff in the form of a circle around the origin.</summary>
    /// <param name="corners">The number of corners, which is also the number of segments.</param>
    /// <param name="material">The material of the wall.</param>
    /// <param name="isHidden">Whether all segments have no wall.</param>
    static TerrainPolygon CreateRoundCliff(int corners, Material? material = null, bool isHidden = false)
    {
        return new()
        {
            material = material,
            height = 1,
            segments = [.. Enumerable.Range(0, corners).Select(corner => new TerrainPolygonSegment
            {
                point = GetPoint(corner),
                // The control points are a third of the way to the neighbouring corners.
                tangentRight = GetPoint(corner - 1 / 3f),
                tangentLeft = GetPoint(corner + 1 / 3f),
                hide = isHidden,
            })],
        };

        Vector3 GetPoint(float corner)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * corner / corners);
            return new(Radius * cos, 0, Radius * sin);
        }
    }
}
