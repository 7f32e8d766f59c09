using Engine.Testing;

namespace Corvane.Gallery.Tests;

public sealed class WorldSignTests
{
    [Fact]
    public void PinInTheWorldOpensAndClosesItsBubble()
    {
        using var app = TestApp.Start(new() { WindowSize = new(640, 360), TemplateAssemblies = [typeof(Page).Assembly] });
        app.Await(Content.LoadAsync());
        var page = app.Await(App.Scenes.LoadAsync("Gallery/UI kit/In the world")).Get<WorldSignsPage>()!;
        app.Frames(2);
        var pins = page.Object.AllBelow<Pin>().ToArray();
        app.Click(pins[1].Rect);
        app.Frames(2);
        Assert.Equal(pins[1].Object.Parent, Assert.Single(page.Object.AllBelow<Bubble>().ToArray()).Object.Parent);
        app.Save(app.Screenshot(), "world-tooltip");
        // Without a pause, the next click would be the second one of a double click and wouldn't close the bubble.
        app.Advance(1);
        app.Click(pins[1].Rect);
        Assert.Empty(page.Object.AllBelow<Bubble>().ToArray());
    }
}
