using Corvane.Bake.Land;
using Engine;
using Engine.Formats;

namespace Corvane.Bake.Tests;

public sealed class ExpeditionLandTests
{
    /// <summary>The map of a small expedition. The land continues beyond the map, so the model of the ground consists of several blocks.</summary>
    static readonly string[] Map =
    [
        "..r..^^^^^..~~~.....=....*",
        ".gg..^^^^^.==AAA==.b=bb=.*",
        "..,..^^^^^..AAA.....=....*",
        "............~~~..........*",
    ];

    static readonly ExpeditionMap Land = new(Map, ExpeditionGround.Legend);

    [Fact]
    public void GroundContinuesBelowObjectsAndBeyondTheMap()
    {
        Assert.Equal([Surface.Meadow, Surface.Water, Surface.Water], new[] { Land[1, 1], Land[13, 1], Land[12, 2] });
        // The path continues below a bush, and the forest at the edge continues beyond the map.
        Assert.True(Land.Path[new(21.5f, 1.5f)] > 0);
        Assert.Equal(Surface.Wood, Land[99, 1]);
    }

    /// <summary>Checks a model that was saved and loaded again, because files store rounded positions, which could open gaps.</summary>
    [Fact]
    public void BlocksOfGroundLeaveNoGaps()
    {
        var tree = new ModelData([new("tree", -1, default, null, new([default], [Vector3.UnitY], [default], [0, 0, 0]))], []);
        var file = new MemoryStream();
        ModelFile.Write(file, ExpeditionGround.Build(Land, _ => tree));
        file.Position = 0;
        var blocks = ModelFile.Read(file).Parts
            .Where(part => part.Name == "ground")
            .Select(part => part.Mesh!.Positions.Aggregate(Bounds.Empty, (all, at) => all.Join(new(at + part.Position, at + part.Position))))
            .ToList();
        foreach (var row in blocks.GroupBy(block => MathF.Round(block.Max.Z)))
            foreach (var (left, right) in row.OrderBy(block => block.Min.X).Zip(row.OrderBy(block => block.Min.X).Skip(1)))
                Assert.InRange(left.Max.X - right.Min.X, .001f, .01f);
        Assert.True(blocks.Count > 3);
    }
}
