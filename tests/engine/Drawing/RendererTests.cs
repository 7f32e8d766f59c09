/*
 * Puts one renderer of each kind on a stage and checks points of the picture: sprites, tile maps,
 * particles, lines, trails and render groups. Tests that depend on time advance it by running
 * frames, 60 to a second. Since Stage.At also draws, renderers must give stable results when asked
 * repeatedly.
 */
using Engine.Formats;

namespace Engine.Tests.Drawing;

public sealed class RendererTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void SpriteShowsItsPartOfTheTextureAndCanBeFlipped()
    {
        // The texture is red on the left and green on the right, with 10 x 10 pixels each.
        var pixels = new byte[20 * 10 * 4];
        // The column i % 20 selects the channel: pixel 25 is in column 5 and gets red, pixel 35 is
        // in column 15 and gets green.
        for (int i = 0; i < 200; i++)
            (pixels[i * 4 + (i % 20 < 10 ? 0 : 1)], pixels[i * 4 + 3]) = (255, 255);
        using var texture = new Bitmap(20, 10, pixels);
        var sprite = _stage.Scene.Add(new SpriteRenderer { Sprite = new Sprite(texture) { PixelsPerUnit = 10 } });
        Assert.Equal((Stage.Red, Stage.Green), (_stage.At(-.5f, 0), _stage.At(.5f, 0)));
        sprite.FlipX = true;
        Assert.Equal((Stage.Green, Stage.Red), (_stage.At(-.5f, 0), _stage.At(.5f, 0)));
        // This is the green half. Its 10 pixels at 5 per unit make 2 units, and the pivot on the
        // left edge puts them from x = 0 to 2, so -.5 is empty.
        sprite.Sprite = new Sprite(texture, new(10, 0, 10, 10)) { PixelsPerUnit = 5, Pivot = new(0, .5f) };
        sprite.FlipX = false;
        Assert.Equal((Color.Black, Stage.Green), (_stage.At(-.5f, 0), _stage.At(1.5f, 0)));

        // The first row of pixels is the bottom one, so red is next to the pivot. Flipping mirrors
        // the sprite around the pivot: it now hangs from 0 down to -2, with red still nearest to
        // 0.
        using var tower = new Bitmap(1, 2, [255, 0, 0, 255, 0, 255, 0, 255]);
        (sprite.Sprite, sprite.FlipY) = (new Sprite(tower) { PixelsPerUnit = 1, Pivot = new(.5f, 0) }, true);
        Assert.Equal((Stage.Green, Stage.Red), (_stage.At(0, -1.8f), _stage.At(0, -.2f)));
    }

    [Fact]
    public void TileMapRequestsEachCellOnceUntilItIsRefreshed()
    {
        Model red = Tile(Stage.Red), green = Tile(Stage.Green);
        // The Source function captures this variable, so a later change affects the cells
        // requested from then on.
        var tile = red;
        List<(int, int)> asked = [];
        var map = _stage.Scene.Add(new TileMap
        {
            // The map is turned so that the camera sees it from above. Because of the negative cell height, its rows are numbered from top to bottom.
            Object = { Angles = new(-90, 0, 0) },
            CellSize = new(1, -1),
            Cells = (-2, -2, 4, 4),
            Material = new Material(Stage.Plain),
            Source = (x, y) =>
            {
                asked.Add((x, y));
                return x == 1 ? tile : null;
            },
        });
        Assert.Equal((Stage.Red, Color.Black), (_stage.At(1.5f, .5f), _stage.At(.5f, .5f)));
        // The 4 x 4 cells were requested once each, although two points of the picture were read.
        Assert.Equal(16, asked.Count);

        asked.Clear();
        tile = green;
        // Radius 0 refreshes a single cell. The cell above it, (1, -1), must keep its red model
        // although Source would now return green.
        map.Refresh(1, 0, radius: 0);
        Assert.Equal((Stage.Green, Stage.Red), (_stage.At(1.5f, -.5f), _stage.At(1.5f, .5f)));
        Assert.Equal([(1, 0)], asked);

        static Model Tile(Color color)
        {
            // The tile lies flat in the XZ plane and is one unit wide, so it fills its cell.
            Vector3[] corners = [new(-.5f, 0, -.5f), new(-.5f, 0, .5f), new(.5f, 0, .5f), new(.5f, 0, -.5f)];
            var square = new MeshData(corners, [.. corners.Select(_ => Vector3.UnitY)], [.. corners.Select(_ => color)], [0, 1, 2, 0, 2, 3]);
            return new("tile", new([new("ground", -1, default, square, null)], []));
        }
    }

    [Fact]
    public void ExistingParticlesRemainWhenEmissionStops()
    {
        var particles = _stage.Scene.Add(
            new Particles { Look = new() { PerSecond = 60, Life = (.5f, .5f), Speed = (0, 0), Size = (1, 1), Colors = Stage.Red } });
        _stage.Frames(12);
        particles.Emits = false;
        int inTheAir = particles.Count;
        // At 60 per second, 12 frames emit about 12 particles. The range leaves room for rounding.
        Assert.InRange(inTheAir, 10, 12);
        Assert.Equal(Stage.Red, _stage.At(0, 0));
        // Emit still adds particles on request while Emits is false.
        particles.Emit(5);
        Assert.Equal(inTheAir + 5, particles.Count);
        // Particles live for .5 seconds, or 30 frames, so 35 frames outlast even the five new
        // ones.
        _stage.Frames(35);
        Assert.Equal(0, particles.Count);
        Assert.Equal(Color.Black, _stage.At(0, 0));
    }

    [Fact]
    public void ParticlesKeepTheirColorAndCanMoveInACircle()
    {
        var particles = _stage.Scene.Add(new Particles
        {
            Emits = false,
            Look = new() { Life = (9, 9), Speed = (1, 1), Spread = 0, Size = (.4f, .4f), SpeedFactor = new(1, 2, 1) }
        });
        particles.Emit(1, Stage.Red);
        // Speed 1 times the factor 2 for the y axis moves the red particle 2 units up in one
        // second. The green one is emitted afterwards and is still at the start.
        _stage.Frames(60);
        particles.Emit(1, Stage.Green);
        Assert.Equal((Stage.Red, Stage.Green), (_stage.At(0, 2), _stage.At(0, 0)));

        // The object is turned so that its particles circle around a horizontal axis. In one second they move half a turn.
        particles.Object.Angles = new(0, 0, 90);
        // The default factor of zero stops the straight motion, leaving the orbit. Half a turn
        // takes the red particle from y = 2 to -2.
        particles.Look = particles.Look with { SpeedFactor = default, Orbit = MathF.PI };
        _stage.Frames(60);
        Assert.Equal((Color.Black, Stage.Red), (_stage.At(0, 2), _stage.At(0, -2)));
    }

    [Fact]
    public void LineKeepsItsWidthAtCornersAndFacesTheCamera()
    {
        var line = _stage.Scene.Add(new LineRenderer { Width = .6f, Colors = Stage.Red });
        // The last segment also leads away from the camera, which must not make it look narrower.
        line.SetPoints([new(-2, -1, 0), new(1, -1, 0), new(1, 2, 4)]);
        // The point (1.2, -1.2) lies past the ends of both segments, so it is red only if the
        // corner between them is filled.
        Assert.Equal((Stage.Red, Stage.Red, Stage.Red), (_stage.At(-1, -1), _stage.At(1.2f, -1.2f), _stage.At(1, 1)));
        // Both points are .5 from the line, farther than half its width of .3.
        Assert.Equal((Color.Black, Color.Black), (_stage.At(-1, -.5f), _stage.At(1.5f, 1)));
    }

    [Fact]
    public void TrailStaysForAWhileWhereItsObjectWas()
    {
        var trail = _stage.Scene.Add(new TrailRenderer { Width = .6f, Seconds = .5f, Colors = Stage.Red, Object = { Position = new(-2, 0, 0) } });
        // Twenty steps of .2 lead from -2 to 2. The object passes x = 0 halfway, about 10 frames
        // ago, which is well within the half second that the trail lasts. After 40 more frames it
        // is too old.
        for (int i = 0; i < 20; i++)
        {
            trail.Object.Position += new Vector3(.2f, 0, 0);
            _stage.Frames();
        }
        Assert.Equal(Stage.Red, _stage.At(0, 0));
        _stage.Frames(40);
        Assert.Equal(Color.Black, _stage.At(0, 0));
    }

    [Fact]
    public void BoundsOfARenderGroupIncludeOnlyActiveObjects()
    {
        var near = new MeshRenderer { Mesh = Stage.Square(2), Object = { Position = new(3, 0, 0) } };
        var off = new MeshRenderer { Mesh = Stage.Square(), Object = { Position = new(9, 0, 0), Active = false } };
        var group = new RenderGroup { Object = { Position = new(100, 0, 0), Scale = new(2) }, Children = [near, off] };
        // The bounds are in the group's own coordinates: the square spans 3 - 1 to 3 + 1, and
        // neither the position 100 nor the scale 2 of the group appears.
        Assert.Equal(new Bounds(new(2, -1, 0), new(4, 1, 0)), group.Bounds);
        off.Object.Active = true;
        // The second square has half a unit on each side of 9. Activating and destroying it must
        // both take effect without a frame in between.
        Assert.Equal(9.5f, group.Bounds.Max.X);
        off.Object.Destroy();
        Assert.Equal(4, group.Bounds.Max.X);
    }
}
