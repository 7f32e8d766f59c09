using Engine.Testing;
using SDL;

namespace Engine.Tests;

public sealed class InputTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false, WindowSize = new(800, 600) });

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AKeyPressedWithinOneFrameCounts()
    {
        _app.Press(Key.Escape);
        Assert.True(App.Input.Pressed(Key.Escape));
        Assert.False(App.Input.IsDown(Key.Escape));
        _app.Frames();
        Assert.False(App.Input.Pressed(Key.Escape));
    }

    [Fact]
    public void MousePositionIsMeasuredFromTheBottomLeft()
    {
        _app.Press(new(100, 50), MouseButton.Right);
        Assert.Equal(new(100, 50), App.Input.Mouse);
        Assert.True(App.Input.IsDown(MouseButton.Right));
        _app.Release(MouseButton.Right);
        Assert.True(App.Input.Released(MouseButton.Right));
    }

    [Fact]
    public void FrameRateDropsInTheBackgroundAndWhenMinimised()
    {
        var pacer = new FramePacer(App.Window);
        App.Window.FrameRateLimit = 60;
        Assert.Equal(60, pacer.Rate);
        _app.Leave();
        Assert.Equal(30, pacer.Rate);
        _app.Minimise();
        Assert.Equal(20, pacer.Rate);
        _app.Restore();
        _app.Return();
        Assert.Equal(60, pacer.Rate);
    }

    [Fact]
    public void AMinimisedWindowKeepsItsSizeAndPauses()
    {
        var paused = new List<bool>();
        App.PauseChanged.Follow(paused.Add);
        _app.Resize(300, 200);
        Assert.Equal(new(300, 200), App.Window.Size);
        _app.Minimise();
        _app.Resize(0, 0);
        Assert.Equal(new(300, 200), App.Window.Size);
        _app.Restore();
        Assert.Equal([true, false], paused);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnOccludedWindowCountsAsMinimisedOnlyOnWayland(bool isWayland)
    {
        var paused = new List<bool>();
        App.PauseChanged.Follow(paused.Add);
        App.Window.ReportsOnlyOcclusion = isWayland;
        foreach (var type in (SDL_EventType[])[
            SDL_EventType.SDL_EVENT_WINDOW_EXPOSED,
            SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED,
            SDL_EventType.SDL_EVENT_WINDOW_EXPOSED,
            SDL_EventType.SDL_EVENT_WINDOW_EXPOSED])
            App.Window.Handle(new() { window = { type = type } });
        Assert.Equal(isWayland ? [true, false] : [], paused);
    }
}
