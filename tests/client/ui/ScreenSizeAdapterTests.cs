/*
 * Checks which aspect ratio the adapter picks for a window, and how it insets a safe area on a
 * live canvas after a resize.
 */
using Corvane.Kit;
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class ScreenSizeAdapterTests
{
    [Theory]
    [InlineData(1920, 1080, 16f / 9)]
    [InlineData(1680, 1050, 1.6f)]
    [InlineData(2048, 1536, 4f / 3)]
    [InlineData(1080, 1920, 4f / 3)]
    [InlineData(2340, 1080, 19.5f / 9)]
    public void NearestAspectRatioIsChosen(int width, int height, float aspect) =>
        Assert.Equal(aspect, ScreenSizeAdapter.Find(width / (float)height).Aspect, 1e-4f);

    [Fact]
    public void OnlyVeryWideDisplaysKeepTheEdgesFree()
    {
        using var app = TestApp.Start(new() { Draws = false });
        var area = new Panel { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        var canvas = KitCanvas.Create();
        App.Scenes.Create("Test").Add(new Panel { With = [canvas, new ScreenSizeAdapter { safeAreas = [area.Rect], mainScaler = canvas }], Children = [area] });
        app.Frames();
        Assert.Equal((1920, 1080), (area.Rect.Width, area.Rect.Height));
        app.Resize(2340, 1080);
        // 2340 × 1080 is 19.5:9, wider than the 16:9 at the start. One corner moves in by about
        // 112 pixels across and 29 in height, while the opposite corner stays at 1080 in height.
        Assert.InRange(area.Rect.ScreenAt(0, 0).X, 110, 115);
        Assert.InRange(area.Rect.ScreenAt(0, 0).Y, 28, 30);
        Assert.Equal(1080, area.Rect.ScreenAt(1, 1).Y, 1e-2f);
    }
}
