namespace Corvane.Client.Tests;

public sealed class CliffTests
{
    static TerrainCliffGenerator.TerrainPolygon Round(int corners, Material? material = null, bool isHidden = false) => new()
    {
        material = material,
        height = 1,
        segments = [.. Enumerable.Range(0, corners).Select(corner =>
        {
            Vector3 At(float turn) => new(3 * MathF.Cos(turn), 0, 3 * MathF.Sin(turn));
            float turn = MathF.Tau * corner / corners, reach = MathF.Tau / corners / 3;
            return new TerrainCliffGenerator.TerrainPolygonSegment
            {
                point = At(turn),
                tangentRight = At(turn - reach),
                tangentLeft = At(turn + reach),
                hide = isHidden
            };
        })],
    };

    /// <summary>One mesh contains up to six segments. Neighbouring cliffs with the same material share a mesh.</summary>
    [Fact]
    public void CliffsWithTheSameMaterialShareMeshes()
    {
        Material stone = new(Shader.Model), snow = new(Shader.Model);
        int Meshes(params TerrainCliffGenerator.TerrainPolygon[] polygons)
        {
            var cliffs = new TerrainCliffGenerator();
            cliffs.polygons.AddRange(polygons);
            return cliffs.GenerateStone().Count();
        }
        Assert.Equal(0, Meshes());
        Assert.Equal(2, Meshes(Round(7, stone)));
        Assert.Equal(1, Meshes(Round(3, stone), Round(3, stone)));
        Assert.Equal(2, Meshes(Round(3, stone), Round(3, snow)));
        Assert.Equal(0, Meshes(Round(3, stone, isHidden: true)));
    }

    /// <summary>The foot of a cliff is lower than its upper edge, and farther from the centre of the land.</summary>
    [Fact]
    public void FootOfACliffIsOutsideItsEdge()
    {
        var cliff = Round(8);
        var top = cliff.GetSegment(0, outline: true);
        var foot = cliff.GetSegment(0, outline: false);
        Assert.Equal((.5f, -.5f), (top[0].Y, foot[0].Y));
        Assert.Equal(3.5f, foot[0].X, 2);
        Assert.Equal(top[0].Z, foot[0].Z, 2);
    }
}
