namespace Engine.Tests.Drawing;

/// <summary>Checks how canvases are drawn. These tests fill the drawing lists themselves, without any UI components.</summary>
public sealed class CanvasDrawingTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>At any distance from the camera, a model between two graphics covers only the first one. The mask also cuts the model.</summary>
    [Theory]
    [InlineData(CanvasSpace.Screen)]
    [InlineData(CanvasSpace.Screen, true)]
    [InlineData(CanvasSpace.Camera)]
    [InlineData(CanvasSpace.World)]
    public void ModelsAreDrawnInTreeOrderAndMasked(CanvasSpace space, bool smoothsModels = false)
    {
        App.Graphics.SmoothModels = smoothsModels;
        // One unit of the canvas is one pixel, and its origin is at the centre of the window.
        var toWorld = space == CanvasSpace.Screen ? Matrix4x4.CreateTranslation(40, 30, 0) : Matrix4x4.CreateScale(.1f) * Matrix4x4.CreateTranslation(0, 0, 2);
        var model = _stage.Scene.Add(new MeshRenderer { Mesh = Stage.Square(20), Material = new Material(Stage.Plain) });
        model.Values.Set("_Color", Stage.Green);
        Matrix4x4.Decompose(toWorld, out var scale, out _, out var position);
        (model.Object.Position, model.Object.Scale, model.Object.Angles) = (position, scale, new(0, 60, 0));
        App.Graphics.World.Remove(model);

        var canvas = new CanvasContent { Space = space, ToWorld = toWorld };
        canvas.BeginMask(new RectF(-30, -30, 60, 35));
        canvas.Add(Quad(-20, -20, 40, 40, Stage.Red));
        canvas.Add(model);
        canvas.Add(Quad(-20, -4, 40, 4, Stage.Blue));
        canvas.EndMask();
        App.Graphics.Canvases.Add(canvas);

        var picture = _stage.Picture();
        Assert.Equal(Stage.Red, picture[24, 24]);
        Assert.Equal(Stage.Green, picture[40, 24]);
        Assert.Equal((Stage.Blue, Stage.Blue), (picture[36, 28], picture[44, 28]));
        Assert.Equal((Color.Black, Color.Black), (picture[40, 37], picture[24, 37]));
    }

    [Fact]
    public void ObjectsCanBeInFrontOfAndBehindAWorldCanvas()
    {
        _stage.Add(Stage.Square(), Stage.Red, new(-1, 0, 1));
        _stage.Add(Stage.Square(), Stage.Red, new(1, 0, 3));
        var canvas = new CanvasContent { Space = CanvasSpace.World, ToWorld = Matrix4x4.CreateTranslation(0, 0, 2) };
        canvas.Add(Quad(-2, -2, 4, 4, Stage.Blue));
        App.Graphics.Canvases.Add(canvas);
        Assert.Equal((Stage.Red, Stage.Blue), (_stage.At(-1, 0), _stage.At(1, 0)));
    }

    [Fact]
    public void CanvasesAreDrawnInTheirSortingOrder()
    {
        foreach (var (color, order) in new[] { (Stage.Red, 2), (Stage.Green, 1), (Stage.Blue, 1) })
        {
            var canvas = new CanvasContent { Space = CanvasSpace.Screen, SortingOrder = order };
            canvas.Add(Quad(0, 0, 80, order == 2 ? 30 : 60, color));
            App.Graphics.Canvases.Add(canvas);
        }
        var picture = _stage.Picture();
        Assert.Equal((Stage.Red, Stage.Blue), (picture[40, 20], picture[40, 40]));
    }

    /// <summary>The masks of the outer canvas also cut the nested canvas, although the two have different scales.</summary>
    [Fact]
    public void MasksAlsoCutNestedCanvases()
    {
        var shape = Quad(10, 10, 20, 40, Color.Black);
        var nested = new CanvasContent { Space = CanvasSpace.Screen, ToWorld = Matrix4x4.CreateScale(2) };
        nested.Add(Quad(0, 0, 100, 100, Stage.Green));
        var outer = new CanvasContent { Space = CanvasSpace.Screen };
        outer.BeginMask(shape, null);
        outer.BeginMask(new RectF(0, 0, 80, 30));
        outer.Add(nested);
        outer.EndMask();
        outer.EndMask();
        App.Graphics.Canvases.Add(outer);
        var picture = _stage.Picture();
        Assert.Equal((Stage.Green, Color.Black, Color.Black), (picture[20, 20], picture[40, 20], picture[20, 40]));
    }

    /// <summary>Models in the UI can have antialiasing even if it would be too slow for the whole picture.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AntialiasingOfModelsInTheUIHasItsOwnSetting(bool smoothsModels)
    {
        App.Graphics.SmoothModels = smoothsModels;
        var model = _stage.Add(Stage.Square(20), Stage.Red, new(40, 30, 0));
        model.Object.Angles = new(0, 0, 20);
        var canvas = new CanvasContent { Space = CanvasSpace.Screen };
        canvas.Add(model, opacity: .5f);
        App.Graphics.Canvases.Add(canvas);
        var shades = Shades(_stage.Picture());
        Assert.Equal((0, .5f), (shades[0], shades[^1]), Alike);
        Assert.Equal(smoothsModels, shades.Length > 2);
        _stage.Frames(100);
        Assert.Equal(0, _stage.LastFrame.AllocatedBytes);
    }

    /// <summary>Where the shadows of an object's parts overlap, the shadow isn't darker.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void ObjectInTheUIHasOneEvenShadow(bool smooth, bool smoothsModels)
    {
        (App.Graphics.Smooth, App.Graphics.SmoothModels) = (smooth, smoothsModels);
        var shadow = new ThrownShadow(Stage.Red.Fade(.5f));
        // The object is turned so that the camera sees it from above.
        var thing = _stage.Scene.Add(new SceneObject("thing") { Position = new(40, 30, 0), Angles = new(-90, 0, 0), Children = [shadow.Object] });
        foreach (float z in (ReadOnlySpan<float>)[0, 4])
            thing.AddChild(new MeshRenderer { Mesh = Stage.Square(20), Object = { Position = new(0, 10, z) } });
        var canvas = new CanvasContent { Space = CanvasSpace.Screen };
        canvas.Add(shadow, shadow.Opacity);
        App.Graphics.Canvases.Add(canvas);
        var picture = _stage.Picture();
        Assert.Equal((0, .5f), (picture[45, 25].R, picture[45, 41].R), Alike);
        Assert.Equal(.5f, Shades(picture)[^1], .01f);
    }

    static bool Alike((float, float) a, (float, float) b) => MathF.Abs(a.Item1 - b.Item1) < .01f && MathF.Abs(a.Item2 - b.Item2) < .01f;

    /// <summary>Returns all different shades of red in the picture, the darkest first.</summary>
    static float[] Shades(Bitmap picture) =>
        [.. Enumerable.Range(0, picture.Width * picture.Height).Select(i => picture[i % picture.Width, i / picture.Width].R).Distinct().Order()];

    static CanvasVertex[] Quad(float x, float y, float width, float height, Color color)
    {
        var corners = new CanvasVertex[6];
        FlatShapes.Quad(corners, Matrix4x4.Identity, new(x, y, width, height), new(0, 0, 1, 1), CanvasVertex.Pack(color));
        return corners;
    }
}
