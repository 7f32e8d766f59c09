using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class LoadingScreenTests : IDisposable
{
    readonly Stage _stage = new();

    TestApp App => _stage.App;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void LoadingBarNeverGoesBack()
    {
        var progress = new LoadingProgress(.6f);
        LoadingScreen.Show(progress, useDefaultLoader: true, out var screen);
        App.Advance(2);
        float shown = screen.Shown;
        Assert.InRange(shown, .59f, .6f);

        // The screen is already open, so it ignores the progress of the second caller.
        LoadingScreen.Show(new LoadingProgress(1), useDefaultLoader: false, out _);
        progress.SetProgress(.2f);
        App.Advance(1);
        Assert.Equal(shown, screen.Shown);

        progress.SetProgress(1);
        App.Await(screen.WaitProgress(), limit: .1f);
        Assert.Equal(1, screen.Shown);
    }

    [Fact]
    public void LockHidesTheScreenOnlyOnce()
    {
        var progress = new LoadingProgress(1);
        var first = LoadingScreen.Show(progress, useDefaultLoader: true, out var screen);
        var second = LoadingScreen.Show(progress, useDefaultLoader: false, out _);
        // Both callers have the same lock, so the screen doesn't wait for the first one.
        second.Dispose();
        App.Advance(1);
        Assert.False(screen.Object.Active);

        // Another caller has shown the screen again before the first one has finished.
        LoadingScreen.Show(progress, useDefaultLoader: true, out _);
        first.Dispose();
        App.Advance(1);
        Assert.True(screen.Object.Active);
    }
}
