/*
 * Checks which side of a surface is drawn, which way the axes point and how the camera converts
 * positions. Each test compares the colours of points in the picture with where the squares were
 * put.
 */
namespace Engine.Tests.Drawing;

public sealed class FacesAndDepthTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(1, 1, 0, true)]
    [InlineData(1, 1, 180, false)] // The camera sees the back.
    [InlineData(-1, 1, 0, true)] // A mirrored object still shows its front.
    [InlineData(-1, -1, 0, true)]
    [InlineData(-1, 1, 180, false)]
    public void OnlyFrontFacesAreDrawn(float scaleX, float scaleY, float turn, bool shows)
    {
        var square = _stage.Add(Stage.Square(), Stage.Red, default);
        // One negative factor reverses the winding of the triangles, and two cancel out. The
        // choice of the front must follow the sign of their product.
        square.Object.Scale = new(scaleX, scaleY, 1);
        square.Object.Angles = new(0, turn, 0);
        Assert.Equal(shows ? Stage.Red : Color.Black, _stage.At(0, 0));
    }

    [Fact]
    public void XPointsRightYPointsUpAndZAwayFromTheCamera()
    {
        _stage.Add(Stage.Square(), Stage.Red, new(2, 1, 0));
        _stage.Add(Stage.Square(), Stage.Green, new(-2, -1, 1));
        // Blue is added last at the same place as green but farther away, so depth must decide and
        // not the order of adding.
        _stage.Add(Stage.Square(), Stage.Blue, new(-2, -1, 5));
        Assert.Equal((Stage.Red, Stage.Green), (_stage.At(2, 1), _stage.At(-2, -1)));
    }

    [Fact]
    public void CameraConvertsBetweenWorldAndScreenPositions()
    {
        _stage.Camera.Orthographic = false;
        _stage.Add(Stage.Square(), Stage.Red, new(1.5f, 1, 3));
        var point = _stage.Camera.WorldToScreen(new(1.5f, 1, 3));
        // Z is the depth along the viewing direction, 3 + 10. The straight distance to this point
        // would be about 13.12.
        Assert.Equal(13, point.Z, 3);
        Assert.Equal(Stage.Red, _stage.Picture()[(int)point.X, (int)point.Y]);

        var back = _stage.Camera.ScreenToWorld(new(point.X, point.Y), point.Z);
        Assert.True(Vector3.Distance(back, new(1.5f, 1, 3)) < .001f);
        var ray = _stage.Camera.ScreenToRay(new(point.X, point.Y));
        Assert.True(Vector3.Distance(ray.At(Vector3.Distance(ray.Origin, back)), back) < .001f);
    }
}
