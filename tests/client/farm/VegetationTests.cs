using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the stored data of the wild plants and small objects that cover the ground.</summary>
public sealed class VegetationTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new());

    public void Dispose() => _app.Dispose();

    /// <summary>The data has one byte for each kind of plant in each cell. When the grid or the number of kinds changes, the bytes must move.</summary>
    [Fact]
    public void PlantsKeepTheirCellsWhenAColumnAndAKindAreAdded()
    {
        var grass = new TerrainVegetation
        {
            worldRect = new(0, 0, width: 4, height: 2),
            sprites = [new()],
            data =
            [
                1, 2, 3, 4,
                5, 6, 7, 8
            ]
        };
        grass.UpdateResizeBuffer();
        grass.worldRect = new(0, 0, width: 5, height: 2);
        grass.sprites = [new(), new()];
        grass.UpdateResizeBuffer();
        byte[] expected =
        [
            1, 0, 2, 0, 3, 0, 4, 0, 0, 0,
            5, 0, 6, 0, 7, 0, 8, 0, 0, 0
        ];
        Assert.Equal(expected, grass.data);
    }

    [Fact]
    public void PlantsKeepTheirPositionsInTheWorldWhenAColumnIsAddedOnTheLeft()
    {
        var grass = new TerrainVegetation
        {
            worldRect = new(0, 0, width: 3, height: 2),
            sprites = [new(), new()],
            data =
            [
                1, 0, 2, 0, 0, 0,
                5, 0, 6, 0, 0, 0
            ]
        };
        grass.UpdateResizeBuffer();
        grass.AddBorder(new(-1, 0));
        Assert.Equal((-1, 4), (grass.worldRect.x, grass.worldRect.width));
        byte[] expected =
        [
            0, 0, 1, 0, 2, 0, 0, 0,
            0, 0, 5, 0, 6, 0, 0, 0
        ];
        Assert.Equal(expected, grass.data);
    }

    [Fact]
    public void ABrushPaintsLessTowardsItsEdgeAndNothingOutsideTheGrid()
    {
        var grass = new TerrainVegetation { worldRect = new(0, 0, width: 3, height: 3), sprites = [new()], data = new byte[9] };
        grass.ApplyBrush(position: Vector2.Zero, radius: 2, sprite: 0, depth: 1, grass.AddOperation);
        // The density falls evenly from the maximum, 255, to 0 at the brush's radius.
        byte[] expected =
        [
            255, 127, 0,
            127, 74, 0,
            0, 0, 0
        ];
        Assert.Equal(expected, grass.data);
    }

    /// <summary>Each point has nine bytes: two coordinates and the kind of object.</summary>
    [Fact]
    public void PointsAreReadWithTheirIndicesAndBounds()
    {
        const byte kind = 0;
        byte[] file =
        [
            .. BitConverter.GetBytes(2.5f), .. BitConverter.GetBytes(3.2f), kind,
            .. BitConverter.GetBytes(-7.9f), .. BitConverter.GetBytes(.4f), kind
        ];
        var objects = new TerrainPointVegetation { DataAsset = file, sprites = [] };
        objects.UpdateWorldRect();
        // The area also contains the origin, and is rounded to whole cells.
        var area = objects.worldRect;
        Assert.Equal((-8, 0, 11, 4), (area.x, area.y, area.width, area.height));
        Assert.Equal([0u, 1u], objects.TexturePointData.EnumerateData().Select(point => point.Number));
    }
}
