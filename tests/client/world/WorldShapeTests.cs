/*
 * Checks the shapes and effects that the world draws: shadows, cut-out sprites, rain and spots of
 * light. Some tests compare computed vertices, texture coordinates or colours directly. Others set
 * up a white view from above with LookDown and compare pixels of a screenshot, often the one that
 * Middle reads. The window is 200 by 200 pixels, and the pixel positions in the tests depend on
 * that size.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class WorldShapeTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(200, 200) });

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// A custom shadow keeps its outline, with y of the outline becoming z on the ground. A sprite
    /// shadow leans its height towards positive x without changing its length, since .62161² +
    /// .78333² is about 1. The base along x stays as it is in both cases.
    /// </summary>
    [Theory]
    [InlineData(ShadowRenderer.ShadowType.Sprite, .62161f, .7833269f)]
    [InlineData(ShadowRenderer.ShadowType.Custom, 0, 1)]
    public void ShadowHasTheShapeOfItsOutline(ShadowRenderer.ShadowType type, float x, float z)
    {
        var shadow = new ShadowRenderer { shadowType = type, points = [default, Vector2.UnitX, Vector2.UnitY], triangles = [0, 2, 1] };
        var (right, top) = (shadow.Mesh!.Positions[1], shadow.Mesh.Positions[2]);
        Assert.Equal(Vector3.UnitX, right);
        Assert.Equal(0, Vector3.Distance(new(x, 0, z), top), 5);
    }

    [Fact]
    public void ShadowDarkensTheGroundWhileItIsVisible()
    {
        LookDown();
        var square = new Mesh();
        square.SetPositions([new(-2, 0, -2), new(-2, 0, 2), new(2, 0, 2), new(2, 0, -2)]);
        square.SetTriangles([0, 1, 2, 0, 2, 3]);
        var shadow = App.Scenes.Persistent.Add(new ShadowRenderer { offset = new(0, .1f, 0) });
        // Without an outline or a mesh there is nothing to draw, so the ground must keep the white
        // of the background.
        Assert.Null(shadow.Mesh);
        Assert.Equal(Color.White, Middle);
        shadow.SetInternalMesh(square);
        Assert.InRange(Middle.G, .6f, .8f);
        shadow.SetShadowVisible(false);
        Assert.Equal(Color.White, Middle);
    }

    [Fact]
    public void ShadowOfAWallFadesOutAwayFromIt()
    {
        LookDown().Size = 1;
        EntityWall.Create(
            new() { data = new() { width = .02f, height = .1f }, positions = [new(0, 0, -2), new(0, 0, 2)] },
            App.Scenes.Persistent.Add(new SceneObject("site")));
        _app.Frames(2);
        // The expected values fit a shadow that darkens by about .3 at the wall and fades evenly.
        // Pixel 130 is .3 units from the middle, half the width of the shadow, which gives 1 - .3
        // * .5 = .85. Pixel 170 is beyond its end and stays white.
        using var picture = _app.Screenshot();
        // One world unit is 100 pixels wide, and the shadow .6 units.
        Assert.Equal(
            [.75f, .85f, .95f, 1],
            new[] { 112, 130, 150, 170 }.Select(x => picture[x, 100].G),
            (expected, actual) => MathF.Abs(expected - actual) < .03f);
    }

    [Fact]
    public void CutOutSpriteKeepsItsPositionInTheTexture()
    {
        var texture = new Bitmap(4, 2, [.. Enumerable.Repeat((byte)255, 32)]);
        var cut = new Mesh();
        cut.SetPositions([new(1, 1, 0), new(0, 1, 0), default]);
        cut.SetTriangles([0, 1, 2]);
        // The sprite is the right half of a texture 4 pixels wide. Texture coordinates given for
        // the whole texture are converted to that half: x = .75 is pixel 3, which is 1 of 2 pixels
        // into the sprite, so .5.
        var picture = new PrefabHelper { Scale = 2, flip = true }
            .SetData(new(texture, new(2, 0, 2, 2)), cut, [new(.75f, .25f), new(.5f, 0), new(1, 1)], [[default, new(2, 0), new(2, 3)]]);
        Assert.Equal([new(.5f, .25f), default, Vector2.One], picture.uv);
        App.Scenes.Persistent.Add(picture);
        picture.Init();

        // Scale doubles the vertex (1, 1, 0), and flip then mirrors its x, giving (-2, 2, 0).
        Assert.Equal(new(-2, 2, 0), picture.Object.Components.OfType<MeshRenderer>().Single().Mesh!.Positions[0]);
        // The clickable outline is taller than the picture, to compensate for the tilt of the camera.
        var outline = picture.Object.Get<FlatCollider>()!;
        // Unstretched, the triangle would end at y = 1.99 * 3 / 2 = 2.985 here. The two checks
        // therefore allow a stretch between about 1.14 and 1.16.
        Assert.True(outline.Contains(new(1.99f, 3.4f, 0)));
        Assert.False(outline.Contains(new(1.99f, 3.47f, 0)));
    }

    [Fact]
    public void RainCanBeTurnedOnAndOff()
    {
        var camera = LookDown();
        var rain = RainCameraRenderPostprocess.CreateMaterial();
        var effect = camera.Object.Add(new RainCameraRenderPostprocess(rain));
        Assert.Equal(Color.White, Middle);
        // The effect is already enabled before this, but the picture changes only when Timing is
        // set.
        rain.Values.Set(RainCameraRenderPostprocess.Timing, 1);
        Assert.NotEqual(Color.White, Middle);
        effect.Enabled = false;
        Assert.Equal(Color.White, Middle);
    }

    [Fact]
    public void LightFadesInStaysAndFadesOut()
    {
        var spot = new SpriteRenderer();
        App.Scenes.Persistent.Add(new LightController
        {
            Positions = [new("reeds") { Position = Vector3.UnitX }],
            lightPoint = () => spot,
            delay = new(1, 1),
            timing = new(2, 2),
            spawnTime = .5f,
            destroyTime = 1,
        });
        (float At, bool Lit, float Alpha)[] moments = [(.9f, false, 1), (1.3f, true, .5f), (2, true, 1), (4.1f, true, .5f), (5, false, 0)];
        // The light appears after 1 second, fades in for .5, stays for 2 and fades out for 1, so
        // it is gone at 4.5. At 4.1 its alpha is about .4, within the tolerance around .5. The
        // alphas listed for unlit moments are not compared.
        float now = 0;
        foreach (var (at, lit, alpha) in moments)
        {
            _app.Advance(at - now);
            now = at;
            Assert.Equal(lit, spot.Object.Active);
            if (lit)
                Assert.Equal(alpha, spot.Color.A, .15f);
        }
        Assert.Equal(Vector3.UnitX, spot.Object.WorldPosition);
    }

    /// <summary>
    /// The pixel in the centre of the window. Reading it takes a new screenshot, so the same
    /// expression can be compared before and after a change.
    /// </summary>
    Color Middle
    {
        get
        {
            using var picture = _app.Screenshot();
            return picture[100, 100];
        }
    }

    /// <summary>
    /// Looks straight down from a height of 10 at the origin, without perspective, so distances on
    /// the ground stay proportional to pixels. The camera is returned so that a test can set its
    /// size or add an effect.
    /// </summary>
    static Camera LookDown() =>
        App.Scenes.Persistent.Add(new Camera { Background = Color.White, Orthographic = true, Object = { Position = new(0, 10, 0), Angles = new(90, 0, 0) } });
}
