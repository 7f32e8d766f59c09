/*
 * Draws whole pictures and checks broken content, effects, captures and the cost of a frame. The
 * stage's window has 80 x 60 pixels and its camera shows 8 x 6 units, so one unit is 10 pixels and
 * the world's origin is at pixel (40, 30). Stage.At takes world positions, while the indexer of a
 * picture takes pixels. Logged errors are thrown from the call that draws the frame.
 */
using Engine.Formats;
using Engine.Testing;

namespace Engine.Tests.Drawing;

public sealed class PictureTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void DisposedMeshIsNotDrawnAndLoggedOnce()
    {
        List<string> warnings = [];
        void Note(LogEntry entry) => warnings.Add(entry.Message);
        var mesh = Stage.Square();
        _stage.Add(mesh, Stage.Red, default);
        Assert.Equal(Stage.Red, _stage.At(0, 0));

        // Warnings are collected from here on, after the first good picture, so the one expected
        // entry must come from the disposed mesh.
        Log.Written += Note;
        mesh.Dispose();
        Assert.Equal(Color.Black, _stage.At(0, 0));
        // More frames give the warning a chance to repeat, which Assert.Single would notice.
        _stage.Frames(3);
        // The event is static and would otherwise keep calling this test's function during later
        // tests.
        Log.Written -= Note;
        Assert.Contains("'Square'", Assert.Single(warnings));
    }

    /// <summary>A broken mesh or shader is logged once, and everything else is still drawn.</summary>
    /// <param name="what">What is broken: "mesh" or "shader".</param>
    /// <param name="named">The text with which the log message describes the fault.</param>
    [Theory]
    [InlineData("mesh", "vertex 7")]
    [InlineData("shader", "'Torn'")]
    public void BrokenMeshOrShaderHidesOnlyItsOwnObject(string what, string named)
    {
        var broken = _stage.Add(Stage.Square(), Stage.Red, default);
        // Index 7 lies beyond the vertices of the square. The shader fails because Point has no
        // field with that spelling.
        if (what == "mesh")
            broken.Mesh!.SetTriangles([0, 1, 7]);
        else
            broken.Material = new Material(new Shader("Torn", "vec4 Paint(Point p) { return p.colour; }"));
        _stage.Add(Stage.Square(), Stage.Green, new(2, 0, 0));
        Assert.Contains(named, Assert.Throws<LoggedErrorException>(() => _stage.Frames()).Message);
        // These pictures draw the broken object again. They would throw if the fault were logged a
        // second time.
        Assert.Equal((Color.Black, Stage.Green), (_stage.At(0, 0), _stage.At(2, 0)));
    }

    /// <summary>When a large bitmap is first drawn, its pixels move from main memory to the graphics card. The bitmap must still return them.</summary>
    [Fact]
    public void PixelsOfALargeBitmapCanBeReadAfterItWasDrawn()
    {
        var pixels = new byte[1024 * 512 * 4];
        // A row has 1024 * 4 = 4096 bytes, so red holds the row number and starts again at 0 in
        // row 256. Rows that come back shifted or upside down would therefore differ.
        for (int i = 0; i < pixels.Length; i += 4)
            (pixels[i], pixels[i + 3]) = ((byte)(i / 4096), 255);
        using var picture = new Bitmap(1024, 512, pixels);
        using var target = new RenderTarget(8, 8);
        // Copying draws the bitmap, which is what makes its pixels move.
        App.Graphics.Copy(picture, target);
        Assert.True(picture.Pixels.SequenceEqual(pixels));
    }

    /// <summary>A page of an atlas is decoded when one of its sprites is first drawn. A damaged page is logged, and its sprites stay invisible.</summary>
    [Fact]
    public void AtlasPageIsDecodedWhenItIsFirstDrawn()
    {
        var red = new byte[32 * 32 * 4];
        for (int i = 0; i < red.Length; i += 4)
            red[i] = red[i + 3] = 255;
        byte[] page = new Bitmap(32, 32, red).EncodePng();
        var source = new MemorySource();
        // The second page lacks its last 30 bytes, so it is a truncated PNG. Loading the atlas
        // must succeed nevertheless.
        source.Add("sheet.atlas", stream => AtlasFile.Write(stream, new([page, page[..^30]], [Whole("leaf", 0), Whole("torn", 1)])));
        App.Assets.Mount(source);

        _stage.Scene.Add(new SpriteRenderer { Sprite = _stage.Await(App.Assets.LoadAsync<Sprite>("leaf")) });
        _stage.Frames(2);
        Assert.Equal(Stage.Red, _stage.At(0, 0));
        _stage.Scene.Add(new SpriteRenderer { Sprite = App.Assets.Get<Sprite>("torn"), Object = { Position = new(2, 0, 0) } });
        // The sprite can be fetched without an error, and the damage shows up during drawing. The
        // message counts pages from 1, so page index 1 is "sheet 2".
        Assert.Contains("sheet 2", Assert.Throws<LoggedErrorException>(() => _stage.Frames(2)).Message);
        Assert.Equal(Color.Black, _stage.At(2, 0));

        // With 32 pixels per unit and the pivot in the middle, the sprite covers one unit around
        // its object.
        static AtlasSprite Whole(string name, int page) => new(name, page, new(0, 0, 32, 32), new(.5f), default, PixelsPerUnit: 32);
    }

    /// <summary>Icons of models are drawn this way: with a disabled camera and a transparent background.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DisabledCameraRendersIntoATargetOnRequest(bool smooth)
    {
        App.Graphics.Smooth = smooth;
        _stage.Camera.Enabled = false;
        _stage.Camera.Background = Color.Clear;
        _stage.Add(Stage.Square(2), Stage.Red, default);
        using var target = new RenderTarget(60, 60);
        _stage.Camera.Render(target);
        var icon = target.Read();
        // The square is 20 pixels wide here and covers 20 to 40, so (5, 5) shows the transparent
        // background.
        Assert.Equal((Stage.Red, 0f), (icon[30, 30], icon[5, 5].A));
        // The window stays black because the disabled camera takes no part in normal frames.
        Assert.Equal(Color.Black, _stage.At(0, 0));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CameraEffectChangesOnlyWhatItsOwnCameraDraws(bool smooth)
    {
        App.Graphics.Smooth = smooth;
        // The effect swaps the colours of drawn objects and paints the background green. It recognises the background by its depth.
        var swap = new Material(new Shader("Swap", """
            #pragma depth off
            uniform sampler2D _MainTex, _Depth;
            vec4 Paint(Point p) { return texture(_Depth, p.uv0.xy).r < 1.0 ? texture(_MainTex, p.uv0.xy).gbra : vec4(0.0, 1.0, 0.0, 1.0); }
            """));
        // For drawn pixels, .gbra turns red (1, 0, 0) into (0, 0, 1), which is blue. The depth
        // texture is set on each call because it belongs to the picture passed in.
        _stage.Camera.Effect = (from, to) =>
        {
            swap.Values.Set("_Depth", from.Depth);
            App.Graphics.Copy(from, to, swap);
        };
        _stage.Add(Stage.Square(), Stage.Red, new(-2, 0, 0));
        var layer = Layer.Named("After the effect");
        // The second camera draws this layer after the effect has run, so the square on the right
        // must stay red.
        _stage.Camera.Layers = ~(LayerMask)layer;
        _stage.Add(Stage.Square(), Stage.Red, new(2, 0, 0)).Object.Layer = layer;
        _stage.Scene.Add(new Camera { Order = 1, Layers = layer, Orthographic = true, Size = 3, Object = { Position = new(0, 0, -10) } });
        Assert.Equal((Stage.Blue, Stage.Green, Stage.Red), (_stage.At(-2, 0), _stage.At(0, 0), _stage.At(2, 0)));
    }

    [Fact]
    public void CaptureCanBeBlurredAndLeaveOutTheUI()
    {
        _stage.Add(Stage.Square(3), Stage.Red, default);
        var canvas = new CanvasContent { Space = CanvasSpace.Screen };
        var corners = new CanvasVertex[6];
        FlatShapes.Quad(corners, Matrix4x4.Identity, new(0, 0, 80, 60), new(0, 0, 1, 1), CanvasVertex.Pack(Stage.Green));
        canvas.Add(corners);
        App.Graphics.Canvases.Add(canvas);
        // The capture needs a finished frame that contains both the square and the canvas.
        _stage.Frames();

        using var whole = App.Graphics.Capture();
        Assert.Equal((80, Stage.Green), (whole.Width, whole.Read()[40, 30]));
        using var world = App.Graphics.Capture(blur: .3f, withUI: false);
        var picture = world.Read();
        Assert.True(picture[world.Width / 2, world.Height / 2].R > .9f);
        // The square is 3 units wide, so its right edge is 15 pixels from the centre, at 55 of 80.
        // A blurred edge has a middle shade there, while a sharp one would be near 0 or 1. The
        // position is scaled because the capture may have a different width than the window.
        Assert.InRange(picture[(int)(world.Width * (40 + 15) / 80f), world.Height / 2].R, .2f, .8f);
    }

    [Fact]
    public void OutlineIsDrawnAroundARenderGroup()
    {
        var group = _stage.Scene.Add(new RenderGroup { Children = [_stage.Add(Stage.Square(2), Stage.Red, default)] });
        group.SetOutline(Stage.Green, 3);
        var picture = _stage.Picture();
        // The square ends at pixel 50 and the outline adds 3, so 51 is green and 55 is outside.
        Assert.Equal((Stage.Red, Stage.Green, Color.Black), (picture[40, 30], picture[51, 30], picture[55, 30]));
        group.SetOutline(Stage.Green, 0);
        // 1.15 units is pixel 51 again, where the outline was before its width became 0.
        Assert.Equal(Color.Black, _stage.At(1.15f, 0));
    }

    [Fact]
    public void UnchangedFrameAllocatesNoMemory()
    {
        // Shadows and smoothing are switched on so that their work is measured too.
        App.Graphics.Shadows = App.Graphics.Smooth = true;
        var mesh = Stage.Square();
        for (int i = 0; i < 50; i++)
            _stage.Add(mesh, Stage.Red, new(i % 5, i % 3, i));
        // The first frames may allocate while buffers and caches grow. The last of the hundred
        // must not.
        _stage.Frames(100);
        Assert.Equal(0, _stage.LastFrame.AllocatedBytes);
    }
}
