using Engine.Tests.Drawing;

namespace Engine.Tests.UI;

/// <summary>Checks how objects on a canvas are drawn, by comparing single pixels of a window of 80 x 60 pixels.</summary>
public sealed class CanvasTests : IClassFixture<GameFonts>, IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>Models and graphics on a canvas are drawn in the order of the tree, and the same masks cut both.</summary>
    [Theory]
    [InlineData(CanvasSpace.Screen)]
    [InlineData(CanvasSpace.Camera)]
    [InlineData(CanvasSpace.World)]
    public void ModelsOnACanvasAreDrawnBetweenItsGraphics(CanvasSpace space)
    {
        var window = new Panel
        {
            With = [new Mask()],
            Rect = { Size = new(20, 60), Position = new(20, 0) },
            Children = [Block(Stage.Blue, 40, 10, new(0, -20)), Model(Stage.Green, 40, new(0, 15, 3))],
        };
        Show(space, [Block(Stage.Red, 60, 40, default), Model(Stage.Green, 20, new(-20, 0, -3)), Block(Stage.Blue, 10, 10, new(-20, 0)), window]);

        var picture = _stage.Picture();
        Assert.Equal([Stage.Red, Stage.Green, Stage.Blue, Stage.Green], Colors(picture, (33, 30), (25, 35), (20, 30), (60, 40)));
        // These pixels are inside the masked panel, to its left and to its right.
        Assert.Equal([Stage.Blue, Stage.Red, Color.Black], Colors(picture, (60, 10), (47, 40), (73, 10)));
    }

    /// <summary>The body of a car hides a wheel on the far side, although the wheel comes later in the tree. This also applies to a transparent car.</summary>
    [Theory]
    [InlineData(CanvasSpace.Screen, 1)]
    [InlineData(CanvasSpace.World, 1)]
    [InlineData(CanvasSpace.Screen, .5f)]
    public void PartsOfAModelOnACanvasAreSortedByDepth(CanvasSpace space, float opacity)
    {
        SceneObject body = Model(Stage.Green, 20, new(0, 0, -5)), wheel = Model(Stage.Blue, 30, new(0, 0, 5));
        var car = new SceneObject("car") { Components = [new ModelParts([body, wheel])], Children = [body, wheel] };
        var group = new Panel { With = [new CanvasGroup { Alpha = opacity }], Children = [car] };
        Show(space, [group, Model(Stage.Red, 4, new(0, 0, 50))]);
        // Depth only matters within one model. The red model comes later in the tree, so it covers the car, although it is farther away.
        var picture = _stage.Picture();
        Assert.Equal((opacity, 0), (MathF.Round(picture[33, 30].G, 2), picture[33, 30].B));
        Assert.Equal((0, opacity), (picture[27, 30].G, MathF.Round(picture[27, 30].B, 2)));
        Assert.Equal(Stage.Red, picture[40, 30]);
    }

    [Fact]
    public void EveryKindOfChangeOnACanvasIsDrawn()
    {
        var group = new CanvasGroup();
        var box = Block(Stage.Red, 20, 20, default);
        var nested = new Panel { With = [new Canvas()], Children = [Block(Stage.Green, 6, 6, default)] };
        var holder = new Panel { With = [group], Children = [box, nested] };
        Show(CanvasSpace.Screen, [holder]);
        Assert.Equal([Stage.Red, Stage.Green, Color.Black], Colors(_stage.Picture(), (32, 30), (40, 30), (55, 30)));

        holder.Object.Position += new Vector3(15, 0, 0);
        Assert.Equal([Color.Black, Stage.Red, Stage.Green], Colors(_stage.Picture(), (32, 30), (47, 30), (55, 30)));

        holder.Object.Position -= new Vector3(15, 0, 0);
        box.Object.Scale = new(2, 2, 1);
        Assert.Equal([Stage.Red, Stage.Red], Colors(_stage.Picture(), (22, 30), (57, 30)));

        box.Object.Scale = Vector3.One;
        box.Object.SiblingIndex = -1;
        nested.Object.Detach();
        holder.Object.AddChild(nested);
        group.Alpha = .5f;
        var faded = _stage.Picture();
        Assert.InRange(faded[32, 30].R, .45f, .55f);
        Assert.InRange(faded[40, 30].G, .45f, .55f);
        nested.Object.Add(new CanvasGroup { Alpha = .5f });
        Assert.InRange(_stage.Picture()[40, 30].G, .2f, .3f);

        group.Alpha = 1;
        box.Color = Stage.Blue;
        nested.Object.Active = false;
        Assert.Equal([Stage.Blue], Colors(_stage.Picture(), (40, 30)));

        box.DestroyObject();
        Assert.Equal([Color.Black], Colors(_stage.Picture(), (40, 30)));
    }

    /// <param name="from">The side or direction from which the image is filled.</param>
    /// <param name="fill">The filled part of the image.</param>
    /// <param name="corners">Which corners are visible (x), clockwise from the top left.</param>
    [Theory]
    [InlineData(FillFrom.Left, .25f, "x..x")]
    [InlineData(FillFrom.Right, .25f, ".xx.")]
    [InlineData(FillFrom.Top, .25f, "xx..")]
    [InlineData(FillFrom.Bottom, .25f, "..xx")]
    [InlineData(FillFrom.Clockwise, .25f, ".x..")]
    [InlineData(FillFrom.Clockwise, .6f, ".xx.")]
    [InlineData(FillFrom.CounterClockwise, .25f, "x...")]
    [InlineData(FillFrom.CounterClockwise, 1, "xxxx")]
    [InlineData(FillFrom.Left, 0, "....")]
    public void FilledImageBeginsAtTheGivenSide(FillFrom from, float fill, string corners)
    {
        Show(CanvasSpace.Screen, [new Image { Color = Stage.Red, Style = ImageStyle.Filled, FillFrom = from, Fill = fill, Rect = { Size = new(40) } }]);
        var picture = _stage.Picture();
        Assert.Equal(corners, string.Concat(Colors(picture, (22, 48), (58, 48), (58, 12), (22, 12)).Select(color => color == Stage.Red ? 'x' : '.')));
    }

    [Fact]
    public void EdgesOfANineSliceKeepTheirSize()
    {
        // The sprite has 4 x 4 pixels: green with a red edge.
        byte[] red = [255, 0, 0, 255], green = [0, 255, 0, 255];
        using var bitmap = new Bitmap(4, 4, [.. Enumerable.Range(0, 16).SelectMany(i => i % 4 is 1 or 2 && i / 4 is 1 or 2 ? green : red)]);
        Show(CanvasSpace.Screen, [new Image { Sprite = new Sprite(bitmap) { Border = 1 }, Rect = { Size = new(40, 20) } }]);
        var picture = _stage.Picture();
        Assert.Equal([Stage.Red, Stage.Green, Stage.Green, Stage.Red], Colors(picture, (20, 30), (35, 30), (45, 30), (59, 30)));
        Assert.Equal([Stage.Red, Stage.Green, Stage.Red], Colors(picture, (40, 39), (40, 30), (40, 20)));
    }

    [Fact]
    public void MaskUsesTheOpacityOfItsPicture()
    {
        using var bitmap = new Bitmap(2, 1, [255, 255, 255, 255, 255, 255, 255, 0]);
        var window = new Image
        {
            Sprite = new Sprite(bitmap),
            Color = Color.Clear,
            With = [new Mask()],
            Rect = { Size = new(40, 20) },
            Children = [Block(Stage.Red, 60, 40, default)]
        };
        Show(CanvasSpace.Screen, [window]);
        Assert.Equal([Stage.Red, Color.Black, Color.Black], Colors(_stage.Picture(), (25, 30), (55, 30), (25, 45)));
    }

    [Fact]
    public void SpritesThatAreAddedToAnAtlasLaterAreDrawn()
    {
        using var atlas = new SpriteAtlas();
        using var other = new Bitmap(1, 1, [255, 255, 255, 255]);
        Sprite Make(params byte[] color) => atlas.Add(4, 4, [.. Enumerable.Repeat(color, 16).SelectMany(pixel => pixel)]);
        var canvas = _stage.Scene.Add(new Canvas());
        for (int i = 0; i < 3; i++)
        {
            // The picture has a texture of its own. After drawing it, the engine must bind the atlas again before a new sprite is stored there.
            canvas.Object.AddChild(new Picture { Texture = other, Rect = { Size = new(4), Position = new(30, 20) } });
            canvas.Object.AddChild(new Image
            {
                Sprite = Make((byte)(i == 0 ? 255 : 0), (byte)(i == 1 ? 255 : 0), (byte)(i == 2 ? 255 : 0), 255),
                Rect = { Size = new(10), Position = new(15 * i - 15, 0) }
            });
            _stage.Frames(2);
        }
        Assert.Equal([Stage.Red, Stage.Green, Stage.Blue], Colors(_stage.Picture(), (25, 30), (40, 30), (55, 30)));
    }

    /// <summary>When there are too many different letters, the engine deletes the pictures of all letters.</summary>
    [Fact]
    public void LabelIsStillDrawnAfterItsLettersWereDeletedFromTheFullAtlas()
    {
        Show(CanvasSpace.Screen, [new Label { Text = "M", FontSize = 60 }]);
        byte[] before = _stage.Picture().EncodePng();
        int version = AppHost.Current.Layout.Glyphs.Version;
        for (int outline = 1; outline <= 8; outline++)
        {
            var canvas = _stage.Scene.Add(new Canvas
            {
                Children = [new Label { Text = "ABCDEFGHKLMNOPQRSTUVWXYZ", FontSize = 300, Outline = (Color.Black, outline) }]
            });
            _stage.Frames();
            canvas.DestroyObject();
        }
        Assert.True(before.SequenceEqual(_stage.Picture().EncodePng()), "The letter has disappeared or changed");
        Assert.NotEqual(version, AppHost.Current.Layout.Glyphs.Version);
    }

    [Fact]
    public void UnchangedCanvasNeedsNoMemoryAndNoLayout()
    {
        Show(CanvasSpace.Screen, [Block(Stage.Red, 60, 40, default), new Label { Text = "Still" }]);
        _stage.Frames(60);
        Assert.Equal((0, 0), (_stage.LastFrame.AllocatedBytes, _stage.LastFrame.LayoutPasses));
    }

    void Show(CanvasSpace space, SceneObject[] children)
    {
        var canvas = new Canvas { Space = space, Children = [.. children] };
        if (space == CanvasSpace.World)
            (canvas.Object.Scale, canvas.Object.Position) = (new(.1f), new(0, 0, 2));
        _stage.Scene.Add(canvas);
    }

    static Image Block(Color color, float width, float height, Vector2 position) =>
        new() { Color = color, Rect = { Size = new(width, height), Position = position } };

    static MeshRenderer Model(Color color, float size, Vector3 position)
    {
        var material = new Material(Stage.Plain);
        material.Values.Set("_Color", color);
        return new() { Mesh = Stage.Square(size), Material = material, Object = { Position = position } };
    }

    static Color[] Colors(Bitmap picture, params (int X, int Y)[] points) => [.. points.Select(point => picture[point.X, point.Y])];
}
