using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the surfaces of streets and yards.</summary>
public sealed class SurfaceTests : IDisposable
{
    readonly TestApp _app = StreetApp.Start();

    public void Dispose() => _app.Dispose();

    /// <summary>Surfaces find each other by name only when they are drawn, and not all of them are drawn in every town.</summary>
    [Fact]
    public void SurfacesReferToExistingSurfaces()
    {
        foreach (var surface in CityBuilderConfig.instance!.elements)
            foreach (var property in surface.GetType().GetProperties())
                // Throws an exception if the property looks for an unknown name.
                property.GetValue(surface);
    }

    /// <summary>The control points of this yard's edges are at its corners, so they give no direction. The snow must still follow the edges.</summary>
    [Fact]
    public void SnowLiesAlongAllSidesOfAYard()
    {
        // Each corner consists of the corner itself and two control points.
        Vector3[] corners = [new(-1, 0, -1), new(1, 0, -1), new(1, 0, 1), new(-1, 0, 1)];
        Vector3[] outline = [.. corners.SelectMany(corner => Enumerable.Repeat(corner, 3))];
        var yard = App.Scenes.Persistent.Add(new AreaBuilder { area = new() { points = outline } });
        var snow = App.Scenes.Persistent.Add(new SnowShadowCliffGenerator { areas = [yard] });
        snow.RebuildAreas();
        Assert.All(Assert.Single(snow.polygons).segments, corner =>
        {
            // The yard's centre is the origin. At each corner, the band of snow must be crossed along the diagonal.
            Vector3 across = corner.internalOffset, diagonal = corner.point.Normalized();
            Assert.Equal(.2f, across.Length(), .001f);
            Assert.Equal(1, MathF.Abs(Vector3.Dot(across.Normalized(), diagonal)), .001f);
        });
    }
}
