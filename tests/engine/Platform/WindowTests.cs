/*
 * Runs frames headless in a normal and a small window, then minimised, where the test passes if
 * nothing throws.
 */
using Engine.Testing;

namespace Engine.Tests;

public sealed class WindowTests
{
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(300, 200)]
    public void AWindowOfAnySizeDraws(int width, int height)
    {
        using var app = TestApp.Start(new() { WindowSize = new(width, height) });
        app.Frames(2);
        Assert.Equal(new(width, height), App.Window.Size);
        Assert.True(App.IsHeadless);
        app.Minimise();
        app.Frames(2);
    }
}
