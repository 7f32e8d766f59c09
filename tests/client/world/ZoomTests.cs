namespace Corvane.Client.Tests;

/// <summary>Tests how the player zooms the world, with two fingers or with a mouse.</summary>
public sealed class ZoomTests : GameTests
{
    /// <summary>The first screen positions of two fingers.</summary>
    static readonly Vector2 Left = new(600, 400), Right = new(700, 400);

    static WorldController World => WorldController.Instance!;
    static WorldCameraController Camera => World.CameraController;

    [Fact]
    public void TwoFingersZoomAroundTheGroundBetweenThem()
    {
        App.Touch(1, Left);
        App.Touch(2, Right);
        AssertZooms(
            spread: pixels =>
            {
                var shift = new Vector2(pixels / 2, 0);
                App.Touch(1, Left - shift);
                App.Touch(2, Right + shift);
                return (Left + Right) / 2;
            },
            liftSecond: () => App.Lift(2),
            liftFirst: () => App.Lift(1));
    }

    /// <summary>With a mouse, the right button acts as a second finger. It stays where the button was pressed during a drag.</summary>
    [Fact]
    public void MouseWithBothButtonsPressedZoomsLikeTwoFingers()
    {
        App.Press(Left + new Vector2(0, 40));
        App.MoveTo(Right);
        App.Press(Right, MouseButton.Right);
        App.MoveTo(Left);
        AssertZooms(
            spread: pixels =>
            {
                var pointer = Left - new Vector2(pixels, 0);
                App.MoveTo(pointer);
                return (pointer + Right) / 2;
            },
            liftSecond: () => App.Release(MouseButton.Right),
            liftFirst: () => App.Release());
    }

    [Fact]
    public void WheelZoomsByEachNotchAroundTheGroundUnderThePointer()
    {
        Vector2 pointer = new(400, 500);
        var ground = World.ScreenToFieldPos(pointer);
        float start = Camera.Size;
        Scroll(2);
        float near = Camera.Size;
        Assert.True(near < start, $"Two notches changed the size from {start} to {near}.");
        Assert.True(Vector2.Distance(ground, World.ScreenToFieldPos(pointer)) < .1f, "The ground under the pointer has moved.");
        Scroll(-1);
        float size = Camera.Size;
        Assert.True(size > near, $"One notch back changed the size from {near} to {size}.");
        Assert.True(Vector2.Distance(ground, World.ScreenToFieldPos(pointer)) < .1f, "The ground under the pointer has moved.");

        // One turn by three notches undoes three quick turns by one notch.
        for (int i = 0; i < 3; i++)
            App.Scroll(pointer, 1);
        App.Advance(1);
        Scroll(-3);
        Assert.Equal(size, Camera.Size, .01f);

        Scroll(40);
        Assert.Equal(LandData.Instance.camera.minSize, Camera.Size, .01f);
        Scroll(-40);
        Assert.Equal(LandData.Instance.camera.maxSize, Camera.Size, .01f);

        void Scroll(float notches)
        {
            App.Scroll(pointer, notches);
            App.Advance(1);
        }
    }

    /// <summary>Moves the fingers apart, together again and away from the screen, and checks how the camera follows them.</summary>
    /// <param name="spread">Moves the fingers until their distance is larger than at first by this many pixels. Returns the point between them.</param>
    void AssertZooms(Func<float, Vector2> spread, Action liftSecond, Action liftFirst)
    {
        float size = Camera.Size;
        var ground = World.ScreenToFieldPos((Left + Right) / 2);
        var middle = Vector2.Zero;
        for (int pixels = 20; pixels <= 200; pixels += 20)
            middle = spread(pixels);
        Assert.True(Camera.Size < size * .8f, $"{size} became {Camera.Size}.");
        Assert.True(Vector2.Distance(ground, World.ScreenToFieldPos(middle)) < .1f, "The ground between the fingers has moved.");

        for (int pixels = 180; pixels >= -60; pixels -= 20)
            spread(pixels);
        var focus = Camera.WorldFocus;
        liftSecond();
        Assert.True(Vector3.Distance(focus, Camera.WorldFocus) < .01f, "The camera has jumped when one of two fingers was lifted.");
        liftFirst();
        App.Advance(2);
        Assert.InRange(Camera.Size, LandData.Instance.camera.minSize, LandData.Instance.camera.maxSize + .01f);
        Assert.IsType<MainScreen>(Top);
    }
}
