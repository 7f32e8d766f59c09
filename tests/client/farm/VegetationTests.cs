using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class VegetationTests : IDisposable
{
    readonly Engine.Testing.TestApp _app = Engine.Testing.TestApp.Start(new());

    public void Dispose() => _app.Dispose();

    /// <summary>The data has one byte for each cell and kind of plant. If the size of the grid or the number of kinds changes, the bytes must move.</summary>
    [Fact]
    public void PlantsKeepTheirCellsWhenTheGridChanges()
    {
        var grass = new TerrainVegetation { worldRect = new(0, 0, 4, 2), sprites = [new()], data = [1, 2, 3, 4, 5, 6, 7, 8] };
        grass.UpdateResizeBuffer();
        grass.worldRect = new(0, 0, 5, 2);
        grass.sprites = [new(), new()];
        grass.UpdateResizeBuffer();
        Assert.Equal([1, 0, 2, 0, 3, 0, 4, 0, 0, 0, 5, 0, 6, 0, 7, 0, 8, 0, 0, 0], grass.data);

        // Adds a column on the left. The other cells keep their positions in the world.
        grass.AddBorder(new(-1, 0));
        Assert.Equal((-1, 6), (grass.worldRect.x, grass.worldRect.width));
        Assert.Equal([0, 0, 1, 0, 2, 0, 3, 0, 4, 0, 0, 0], grass.data[..12]);
    }

    [Fact]
    public void ABrushPaintsLessTowardsItsEdgeAndNothingOutsideTheGrid()
    {
        var grass = new TerrainVegetation { worldRect = new(0, 0, 3, 3), sprites = [new()], data = new byte[9] };
        grass.ApplyBrush(new(0, 0), 2, 0, 1, grass.AddOperation);
        Assert.Equal([255, 127, 0, 127], grass.data[..4]);
        Assert.InRange(grass.data[4], 70, 80);
        Assert.Equal([0, 0, 0, 0], grass.data[5..]);
    }

    /// <summary>Each piece of land has a bit. <c>open</c> marks initial and open land, <c>colored</c> closed land, and both mark land being cleared.</summary>
    /// <remarks>A number contains 15 bits. The lowest bit of the first number stands for the ground outside all land.</remarks>
    [Fact]
    public void ShadersGetTheStatesOfTheLandAsBits()
    {
        const Expansions.UnlockState locked = Expansions.UnlockState.Locked;
        var (open, colored) = ExpansionMasks.Create(
            [(locked, true), (Expansions.UnlockState.Unlocked, false), (Expansions.UnlockState.InProgress, false), (locked, false)]);
        Assert.Equal([14, 26], open.Concat(colored));
        (open, _) = ExpansionMasks.Create([.. Enumerable.Repeat((Expansions.UnlockState.Unlocked, false), 15)]);
        Assert.Equal([32766, 1], open);
    }

    /// <summary>The test's data contains two points with nine bytes each: two coordinates and the kind of plant.</summary>
    [Fact]
    public void PointsAreReadWithTheirIndicesAndBounds()
    {
        byte[] file = [.. BitConverter.GetBytes(2.5f), .. BitConverter.GetBytes(3.2f), 0, .. BitConverter.GetBytes(-7.9f), .. BitConverter.GetBytes(.4f), 0];
        var things = new TerrainPointVegetation { DataAsset = file, sprites = [] };
        things.UpdateWorldRect();
        Assert.Equal((-8, 0, 11, 4), (things.worldRect.x, things.worldRect.y, things.worldRect.width, things.worldRect.height));
        Assert.Equal([0u, 1u], things.TexturePointData.EnumerateData().Select(point => point.Number));
    }
}
