using Engine.Testing;

namespace Corvane.Gallery.Tests;

public sealed class WorldPageTests
{
    /// <summary>The window is small, because the measured values don't depend on the number of pixels.</summary>
    [Fact]
    public void WorldStaysWithinItsDrawCallsAndAllocatesNoMemory()
    {
        using var app = TestApp.Start(new() { WindowSize = new(160, 90), TemplateAssemblies = [typeof(WorldPage).Assembly] });
        app.Await(Content.LoadAsync());
        app.Await(App.Scenes.LoadAsync("Gallery/World"));
        App.Graphics.Shadows = true;
        app.Frames(30);
        Assert.InRange(app.LastFrame.Draws, 5, 1500);
        Assert.Equal(0, app.LastFrame.AllocatedBytes);
    }
}
