namespace Corvane.Client.Tests;

public sealed class AreaTests
{
    /// <summary>The lower and left edges belong to a polygon, the others don't. So neighbouring polygons have no point in common.</summary>
    [Theory]
    [InlineData(.5f, .5f, true)]
    [InlineData(.5f, 0, true)]
    [InlineData(.5f, 1, false)]
    [InlineData(1.2f, .5f, false)]
    public void PointIsInOnlyOneOfTwoNeighbouringPolygons(float x, float z, bool isInside) =>
        Assert.Equal(isInside, SimpleArea.IsPointInPolygon(new(x, z), [new(0, 0, 0), new(1, 0, 0), new(1, 0, 1), new(0, 0, 1)]));

    [Fact]
    public void NeighbouringAreasShareTheirBorder()
    {
        Assert.Equal(4, ExpansionZonesLineWorldComponent.Strips([new(0, 0, 4, 3)]).Count());
        Assert.Equal(7, ExpansionZonesLineWorldComponent.Strips([new(0, 0, 4, 3), new(4, 0, 4, 3)]).Count());
    }
}
