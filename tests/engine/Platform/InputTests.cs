/*
 * Checks how events of the window, mouse and keyboard become the state that a game reads, and how
 * the app reacts when its window is left, minimised or closed. The helpers of TestApp act as a
 * whole step, after which the tests read the state directly. PlayerInput sends single events,
 * which take effect in the next frame, so Frames must follow them. Tests of notifications follow
 * an event with a list or a counter and compare what it received.
 */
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
        // The key went down and up within the frame. It is no longer held, but the press must not
        // be lost; it lasts for one frame.
        Assert.False(App.Input.IsDown(Key.Escape));
        _app.Frames();
        Assert.False(App.Input.Pressed(Key.Escape));
    }

    /// <summary>A held Escape key, for example, must close only one screen.</summary>
    [Fact]
    public void HeldKeyCountsAsPressedOnlyOnce()
    {
        using var player = new PlayerInput(App.Window);
        player.Key(Key.Escape, down: true);
        _app.Frames();
        Assert.True(App.Input.Pressed(Key.Escape));
        // The system repeats the event while a key is held. The repeat must leave the key down
        // without counting as a new press.
        player.Key(Key.Escape, down: true, isRepeat: true);
        _app.Frames();
        Assert.Equal((false, true), (App.Input.Pressed(Key.Escape), App.Input.IsDown(Key.Escape)));
    }

    /// <summary>The releases go to the other window, so the game never receives them.</summary>
    [Fact]
    public void HeldKeysAndButtonsAreReleasedWhenThePlayerSwitchesToAnotherWindow()
    {
        using var player = new PlayerInput(App.Window);
        player.Key(Key.W, down: true);
        _app.Press(new Vector2(100, 50));
        Assert.True(App.Input.IsDown(Key.W) && App.Input.IsDown(MouseButton.Left));
        _app.Leave();
        Assert.False(App.Input.IsDown(Key.W) || App.Input.IsDown(MouseButton.Left));
        // Leaving counts as letting go, so code that waits for a release, such as the end of a
        // drag, gets one.
        Assert.True(App.Input.Released(MouseButton.Left));
    }

    [Fact]
    public void MousePositionIsMeasuredFromTheBottomLeft()
    {
        _app.Press(new(100, 50), MouseButton.Right);
        // SDL measures y from the top, where this point would be at 550 in a window 600 high.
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
        // In front, the pacer follows the limit of the window. In the background the rate drops to
        // 30, and to 20 when the window is also minimised.
        Assert.Equal(60, pacer.Rate);
        _app.Leave();
        Assert.Equal(30, pacer.Rate);
        _app.Minimise();
        Assert.Equal(20, pacer.Rate);
        // Both states have to end before the full rate returns: Restore undoes the minimising,
        // Return the leaving.
        _app.Restore();
        _app.Return();
        Assert.Equal(60, pacer.Rate);
    }

    [Fact]
    public void AMinimisedWindowPausesAndKeepsItsSizeUntilItIsRestored()
    {
        var paused = new List<bool>();
        var sizes = new List<Vector2>();
        App.PauseChanged.Follow(paused.Add);
        App.Window.Resized.Follow(() => sizes.Add(App.Window.Size));
        _app.Resize(300, 200);
        Assert.Equal(new(300, 200), App.Window.Size);
        _app.Minimise();
        // A minimised window may report a size of zero. Taking it over would give the game a
        // screen without any area.
        _app.Resize(0, 0);
        _app.Resize(400, 250);
        Assert.Equal(new(300, 200), App.Window.Size);
        _app.Restore();
        // The size of 400 x 250 arrived while the window was minimised and is reported once, after
        // restoring. The zero size is never reported.
        Assert.Equal([new(300, 200), new(400, 250)], sizes);
        Assert.Equal([true, false], paused);
        _app.Minimise();
        using var player = new PlayerInput(App.Window);
        // Maximising a minimised window also brings it back, so it must end the pause without a
        // separate event for restoring.
        player.Window(SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED);
        _app.Frames();
        Assert.Equal([true, false, true, false], paused);
    }

    [Fact]
    public void ClosingTheWindowQuitsTheApp()
    {
        using var player = new PlayerInput(App.Window);
        player.Window(SDL_EventType.SDL_EVENT_QUIT);
        _app.Frames();
        Assert.True(AppHost.Current.HasQuit);
    }

    /// <summary>A race pauses when the player leaves, so that it isn't lost while another window covers the game.</summary>
    [Fact]
    public void SwitchingToAnotherWindowAndMinimisingReportThatThePlayerHasLeft()
    {
        int left = 0;
        App.Window.PlayerLeft.Follow(() => left++);
        _app.Leave();
        Assert.Equal(1, left);
        _app.Return();
        // The player has returned before, so minimising counts as leaving a second time, even
        // without a switch to another window.
        _app.Minimise();
        Assert.Equal(2, left);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnOccludedWindowCountsAsMinimisedOnlyOnWayland(bool isWayland)
    {
        var paused = new List<bool>();
        App.PauseChanged.Follow(paused.Add);
        // Set by hand, so both cases can be tested on any system.
        App.Window.ReportsOnlyOcclusion = isWayland;
        // The first event exposes a window that wasn't covered, and the last one repeats the one
        // before. Neither changes anything, so they must not be reported: two of the four events
        // lead to a notification.
        foreach (var type in (SDL_EventType[])[
            SDL_EventType.SDL_EVENT_WINDOW_EXPOSED,
            SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED,
            SDL_EventType.SDL_EVENT_WINDOW_EXPOSED,
            SDL_EventType.SDL_EVENT_WINDOW_EXPOSED])
            App.Window.Handle(new() { window = { type = type } });
        Assert.Equal(isWayland ? [true, false] : [], paused);
    }
}
