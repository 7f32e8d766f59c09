/*
 * Shows a page whose start button sets a machine to work on a recipe, and tests the page by
 * clicking through it. Showing a recipe starts the machine, and showing null finishes its work.
 * Each test opens the page by its template name in a new test app, lets time pass, and then reads
 * the states of the animators or the cost of the last frame.
 */
using Engine.Testing;
using Engine.Tests;

namespace Examples;

// An example of a gallery page, with tests that click through it.

[Template("Gallery/Machine")]
public sealed class MachinePage : UIComponent
{
    static readonly Recipe Bread = new("bread", ["wheat", "egg"]);

    public MachinePage()
    {
        // The machine needs the shelf, and a property initializer can't refer to another property
        // of the instance. The shelf exists by now, because initializers run before this body.
        Machine = new Machine(Shelf) { Rect = { Size = new(400) } };
        With = [new Canvas { ReferenceSize = new(1920, 1080) }, new Row { Gap = 40, Align = new(.5f) }];
        Children = [Start, Machine, Shelf];
    }

    public Button Start { get; } = new() { With = [new Image()], Rect = { Size = new(200, 80) } };
    public ShelfPlace Shelf { get; } = new() { Rect = { Size = new(160) } };
    public Machine Machine { get; }

    protected override void OnCreate()
    {
        Start.Clicked = () => Machine.Show(Bread);
        Own(App.Debug.Add("Machine", gui =>
        {
            if (gui.Button("Finish"))
                Machine.Show(null);
        }));
    }
}

public sealed class MachineTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { TemplateAssemblies = [typeof(MachinePage).Assembly] });

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ProductsLandOnTheShelf()
    {
        var page = Open();
        _app.Click(page.Start.Rect);
        _app.Advance(2);
        page.Machine.Show(null);
        _app.Advance(2);
        Assert.Equal("Glow", page.Shelf.Object.Get<Animator>()!.State.Name);
        _app.Save(_app.Screenshot(), "machine");
    }

    [Fact]
    public void HiddenMachineStartsWorkingToo()
    {
        var page = Open();
        _app.Click(page.Start.Rect);
        // The page is hidden before the time advances, so the machine has to reach its working
        // state while inactive.
        page.Object.Active = false;
        _app.Advance(5);
        Assert.Equal("Working", page.Machine.Object.Get<Animator>()!.State.Name);
    }

    [Fact]
    public void UnchangedPageNeedsNoMemoryAndNoLayout()
    {
        Open();
        // Only the last of these frames is measured, so the earlier ones may still allocate and
        // lay out.
        _app.Frames(100);
        Assert.Equal((0, 0), (_app.LastFrame.AllocatedBytes, _app.LastFrame.LayoutPasses));
    }

    MachinePage Open()
    {
        var source = new MemorySource();
        // These are the names that the recipe uses. Each picture has 2 x 2 pixels of four bytes,
        // hence the 16 bytes.
        foreach (string picture in new[] { "bread", "wheat", "egg" })
            source.Add(picture + ".png", stream => stream.Write(new Bitmap(2, 2, new byte[16]).EncodePng()));
        _app.Await(App.Assets.Mount(source).LoadAllAsync());
        return _app.Await(App.Scenes.LoadAsync("Gallery/Machine")).Get<MachinePage>()!;
    }
}
