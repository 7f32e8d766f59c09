using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests how screens show objects of the game world.</summary>
/// <remarks>
/// <see cref="UIPrefabView"/> shows the object itself. <see cref="UIPrefabRenderManager"/> takes pictures of objects, and <see cref="EntityImage"/> shows them.
/// </remarks>
public sealed class WorldViewTests : IDisposable
{
    readonly TestApp _app;
    readonly Canvas _canvas = new();

    public WorldViewTests()
    {
        GameProcess.Prepare();
        _app = TestApp.Start(new() { WindowSize = new(300, 200) });
        App.Scenes.Create("Screen").Add(_canvas);
    }

    /// <summary>The centre of the window. All views are there.</summary>
    static Vector2 Middle => App.Window.Size / 2;

    public void Dispose() => _app.Dispose();

    // The object itself

    /// <summary>The visible part of the model must touch two opposite edges of the rectangle, and be centred between the other two.</summary>
    /// <param name="model">The name of the model.</param>
    /// <param name="isHigh">Whether the model touches the upper and the lower edge. Otherwise it touches the left and the right one.</param>
    [Theory]
    [InlineData("songClock", true)]
    [InlineData("moonBridge", false)]
    [InlineData("hayBale", false)]
    public void ModelFillsItsRectangle(string model, bool isHigh)
    {
        const int side = 120;
        var view = _canvas.Object.AddChild(new UIPrefabView { Rect = { Size = new(side / 2) } });
        view.Set(Thing(model));
        _app.Until(() => view.view != null);
        // The model changes its size together with the rectangle.
        view.Rect.Size = new(side);
        var seen = Seen(_app.Await(App.Graphics.ScreenshotAsync()), pixel => pixel != Color.Black);

        Assert.Equal(Middle, seen.Center, (a, b) => Vector2.Distance(a, b) < 1.5f);
        var (longer, shorter) = isHigh ? (seen.Height, seen.Width) : (seen.Width, seen.Height);
        Assert.InRange(longer, side - 2, side + 1);
        Assert.InRange(shorter, 20, side - 1);
    }

    [Fact]
    public void OnlyTheNewestModelIsShown()
    {
        var shown = new List<string>();
        var view = _canvas.Object.AddChild(new UIPrefabView());
        void Show(string model) => view.Set(Thing(model), callback: instance => shown.Add(instance.Name));

        Show("hen");
        Show("cow");
        // The hen may appear first if it is already loaded. But it must not replace the cow.
        _app.Until(() => shown.Contains("cow"));
        _app.Advance(1);
        Assert.Equal("cow", shown[^1]);
        Show("pig");
        view.Clear();
        _app.Advance(1);
        Assert.Null(view.view);
        Assert.Null(view.Object.GetBelow<MeshRenderer>());
    }

    /// <summary>The model belongs to a screen. Clicks inside its collider must hit it, but rays through the world must not.</summary>
    [Fact]
    public void ModelAcceptsClicksOnItsCollider()
    {
        var view = _canvas.Object.AddChild(new UIPrefabView { Rect = { Size = new(100) } });
        var thing = _app.Await(App.Assets.BuildAsync("hen"));
        // The collider is in the middle of the view, and doesn't reach its corners.
        thing.Add(new BoxCollider { Box = new(new(-.1f, .2f, -.1f), new(.1f, .4f, .1f)) });
        view.SetView(thing);
        _app.Frames(2);
        Assert.True(view.IsUnder(Middle));
        Assert.False(view.IsUnder(Middle + new Vector2(-40, 40)));
        Assert.False(App.Picking.Raycast(new(new(Middle, -1000), Vector3.UnitZ), out Hit _));
    }

    // Pictures

    [Fact]
    public void PicturesAreSharedAndReleasedWhenUnused()
    {
        var manager = UIPrefabRenderManager.Instance;
        var pictures = new List<Sprite>();
        manager.TakeScreenshot(Thing("hen"), pictures.Add);
        manager.TakeScreenshot(Thing("hen"), pictures.Add);
        _app.Until(() => pictures.Count == 2);
        Assert.Same(pictures[0], pictures[1]);

        // Each request counts as one use of the picture, so it stays until it has been released twice.
        Assert.True(UIPrefabRenderManager.ReleaseSprite(pictures[0]));
        manager.GarbageCollect();
        Assert.False(pictures[0].IsDestroyed);
        UIPrefabRenderManager.ReleaseSprite(pictures[0]);
        manager.GarbageCollect();
        Assert.True(pictures[0].IsDestroyed);
        Assert.False(UIPrefabRenderManager.ReleaseSprite(pictures[0]));
    }

    [Fact]
    public void PictureContainsTheWholeModel()
    {
        // The model and the white rim around it fill the picture, except for narrow margins for a soft shadow.
        const int side = 384, thinnestMargin = 4, widestMargin = 12;
        var picture = Take("moonBridge");
        Assert.Equal(side, picture.Pixels.Width);
        var seen = Seen(((RenderTarget)picture.Texture).Read(), pixel => pixel.A > .9f);
        Assert.InRange(seen.X, thinnestMargin, widestMargin);
        Assert.InRange(seen.Right, side - widestMargin, side - thinnestMargin);
        Assert.InRange(seen.Top, picture.Pixels.Height - widestMargin, picture.Pixels.Height);
        // The pivot is the centre of the ground on which the model stands.
        Assert.InRange(picture.Pivot.Y, .1f, .5f);
    }

    /// <summary>The picture must not depend on the object's position, rotation and size in the world.</summary>
    [Fact]
    public void PictureOfAnObjectInTheWorldMatchesThatOfItsModel()
    {
        var hen = _app.Await(App.Assets.BuildAsync("hen"));
        (hen.Position, hen.Angles, hen.Scale) = (new(30, 0, 20), new(0, 130, 0), new(2));
        App.Scenes.Create("World").Add(hen);
        Sprite? picture = null;
        UIPrefabRenderManager.Instance.TakeScreenshot(hen, taken => picture = taken);
        _app.Until(() => picture != null);
        Assert.Equal(Take("hen").Pixels, picture!.Pixels);
        Assert.False(hen.IsDestroyed);
    }

    [Fact]
    public void ImageShowsOnlyTheNewestPicture()
    {
        const int width = 96, scale = 2;
        var image = _canvas.Object.AddChild(new EntityImage { Rect = { Size = new(width) } });
        int shown = 0;
        image.Set(Thing("cow"), done: () => shown++);
        image.Set(Thing("hen"), done: () => shown++, spriteScale: scale);
        _app.Until(() => shown > 0);
        _app.Frames(5);
        Assert.Equal(1, shown);
        var hen = image.image.Sprite!;
        Assert.Equal("hen", hen.Name);
        // The picture is wider than the image, so it first shrinks to the same width.
        Assert.Equal(scale * width / hen.Pixels.Width, image.image.Object.Scale.X);
    }

    [Fact]
    public void PictureStaysUntilTheLastImageThatShowsItIsDestroyed()
    {
        var image = _canvas.Object.AddChild(new EntityImage { Rect = { Size = new(96) } });
        image.Set(Thing("hen"));
        _app.Until(() => image.image.Sprite != null);
        var hen = image.image.Sprite!;
        var copy = _canvas.Object.AddChild(new EntityImage());
        copy.PlaceTo(image);
        image.Object.Destroy();
        _app.Frames();
        UIPrefabRenderManager.Instance.GarbageCollect();
        Assert.False(hen.IsDestroyed);
        copy.Object.Destroy();
        _app.Frames();
        UIPrefabRenderManager.Instance.GarbageCollect();
        Assert.True(hen.IsDestroyed);
    }

    /// <summary>A screen can change the model before the picture is taken. Other screens must still get the usual picture.</summary>
    [Fact]
    public void PictureOfAChangedModelDoesntReplaceTheUsualOne()
    {
        var wide = new PictureChange("wide", cow =>
        {
            cow.Scale = new(3, 1, 1);
            return Task.CompletedTask;
        });
        var changed = Take("cow", wide);
        var usual = Take("cow");
        Assert.NotEqual(usual.Pixels.Size, changed.Pixels.Size);
        Assert.Same(changed, Take("cow", wide));
    }

    static AssetReferenceGameObject Thing(string model) => new() { guid = model };

    Sprite Take(string model, PictureChange? prepare = null)
    {
        Sprite? picture = null;
        UIPrefabRenderManager.Instance.TakeScreenshot(Thing(model), taken => picture = taken, prepare);
        _app.Until(() => picture != null);
        return picture!;
    }

    /// <summary>Returns the smallest rectangle around all pixels that meet a condition.</summary>
    static RectF Seen(Bitmap picture, Predicate<Color> counts)
    {
        Vector2 min = new(float.PositiveInfinity), max = default;
        for (int y = 0; y < picture.Height; y++)
            for (int x = 0; x < picture.Width; x++)
                if (counts(picture[x, y]))
                    (min, max) = (Vector2.Min(min, new(x, y)), Vector2.Max(max, new(x + 1, y + 1)));
        return RectF.FromCorners(min, max);
    }
}
