using Engine.Testing;

namespace Corvane.Gallery.Tests;

/// <summary>Tests the gallery's pages about the UI kit.</summary>
public sealed class KitPageTests : IDisposable
{
    readonly TestApp _app = KitApp.Start();

    public void Dispose() => _app.Dispose();

    /// <summary>This test needs no assertions: <see cref="TestApp"/> throws an exception if the page logs an error in one of the frames.</summary>
    [Fact]
    public void GalleryPageWorksInWindowsOfAnySize()
    {
        _app.Await(App.Scenes.LoadAsync("Gallery/UI kit/Overview"));
        foreach (var (width, height) in new[] { (300, 200), (1920, 600), (320, 700) })
        {
            _app.Resize(width, height);
            _app.Frames(2);
        }
        _app.Minimise();
        _app.Frames(2);
        _app.Restore();
        _app.Frames(2);
    }

    /// <summary>A click on a price opens the popup above the shop, and the popup's cross closes it.</summary>
    [Fact]
    public void PopupOpensOnAPriceAndClosesWithItsCross()
    {
        var page = _app.Await(App.Scenes.LoadAsync("Gallery/UI kit/Windows")).Get<WindowPage>()!;
        var popup = page.Object.GetBelow<Popup>(inactive: true)!;
        _app.Frames();
        Assert.False(popup.Object.IsLive);
        var price = page.Object.GetBelow<StallWindow>()!.Content.Object.GetBelow<BlockButton>()!;
        _app.Click(price.Rect);
        _app.Advance(.5f);
        Assert.True(popup.Object.IsLive);
        // Developers can look at this picture. PageTests saves one of the same page, but without the popup.
        _app.Save(_app.Screenshot(), "popup");
        _app.Click(popup.Object.GetBelow<RoundButton>()!.Rect);
        _app.Advance(.5f);
        Assert.False(popup.Object.IsLive);
    }

    /// <summary>Checks a page of about 300 objects, on which nothing changes.</summary>
    [Fact]
    public void UnchangedPageNeedsNoMemoryAndNoLayout()
    {
        _app.Resize(1280, 720);
        _app.Await(App.Scenes.LoadAsync("Gallery/UI kit/Overview"));
        _app.Frames(60);
        Assert.Equal(0, _app.LastFrame.AllocatedBytes);
        Assert.Equal(0, _app.LastFrame.LayoutPasses);
        // Fewer draw calls than objects, because successive objects can share one.
        Assert.InRange(_app.LastFrame.Draws, 1, 250);
    }
}
