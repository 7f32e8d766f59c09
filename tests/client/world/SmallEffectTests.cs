/*
 * Runs small visual components in a test app and checks their effect on objects, particles,
 * materials and pixels. Most tests add components to the persistent scene with Add, let time pass
 * with Advance or Frames, and then read the result. Tests that check colours first call Look,
 * which adds a camera above the origin, and then read Middle, which takes a screenshot. Each test
 * has its own app, which Dispose closes, so objects in the persistent scene don't reach the next
 * test.
 */
using Engine.Formats;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests small effects of objects in the world and of their animations.</summary>
public sealed class SmallEffectTests : IDisposable
{
    /// <summary>
    /// The window's size belongs to the tests: Middle reads the pixel at 100, 100, and the depth
    /// texture must be 200 pixels wide.
    /// </summary>
    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(200, 200) });

    public void Dispose() => _app.Dispose();

    [Fact]
    public void EffectsHideRotateAndMirrorObjects()
    {
        var (mayfly, wheel, mirrored) = (
            Add(new SetInactive()),
            Add(new RotateTransform { RotationSpeed = 90, RotationAxis = RotateTransform.AxisOfRotation.Y }),
            Add(new JockAnimationFlip()));
        _app.Advance(1);
        Assert.True(mayfly.Object.Active);
        // In one second, the wheel turns by 90 degrees around the Y axis, so its right side points
        // to -Z. The low precision leaves room for the length of a frame.
        Assert.Equal(1, Vector3.Dot(wheel.Object.Right, -Vector3.UnitZ), 1);
        mirrored.Flip();
        Assert.Equal(new(-1, 1, 1), mirrored.Object.Scale);
        _app.Advance(1);
        Assert.False(mayfly.Object.Active);
    }

    [Fact]
    public void FacesAndPicturesFollowTheCamera()
    {
        var camera = Add(new Camera { Object = { Position = new(0, 4, -3), Angles = new(30, 0, 0) } });
        var (face, picture) = (Add(new ViewOnCamera { Viewer = camera }), Add(new ViewOnCameraUI { Viewer = camera }));
        // The camera moves and turns in each round, so a direction from the previous round can't
        // pass.
        foreach (var position in new Vector3[] { new(0, 4, -3), new(5, 0, 0) })
        {
            camera.Object.Position = position;
            camera.Object.Angles += new Vector3(0, 40, 0);
            _app.Frames();
            // The face looks from the origin towards the camera's position, while the picture only
            // copies the camera's direction, wherever the camera is.
            Assert.Equal(1, Vector3.Dot(face.Object.Forward, Vector3.Normalize(position)), 4);
            Assert.Equal(1, Vector3.Dot(picture.Object.Forward, camera.Object.Forward), 4);
        }
    }

    /// <summary>
    /// Locking must show one part, hide the other and darken the view. Unlocking must reverse all
    /// three.
    /// </summary>
    [Fact]
    public void BuildingOnClosedLandHasItsOwnView()
    {
        var wall = new MeshData([default, Vector3.UnitY, Vector3.UnitX], new Vector3[3], new Color[3], [0, 1, 2]);
        var house = new Model("house",
            new([new("base", -1, default, wall, null), new("lockedView", 0, default, wall, null), new("unlockedView", 0, default, wall, null)], [])).Build();
        var view = Add(new PlayerEntityView(house));
        view.SetLockedState(true);
        Assert.Equal((true, false, true), Look());
        view.SetLockedState(false);
        Assert.Equal((false, true, false), Look());

        (bool Locked, bool Unlocked, bool Shaded) Look() => (view.FindPart("lockedView")!.Active, view.FindPart("unlockedView")!.Active, view.underVignette);
    }

    [Fact]
    public void LightRaysFadeInAndOut()
    {
        var rays = new SpriteRenderer { Sprite = new(Bitmap.White), Color = Color.Clear };
        Add(new GodLightLoop { createdObject = rays.Object, timeSpawn = new(1), Children = [rays] });
        _app.Until(() => rays.Color.A >= .6f);
        // Until checks the colour between frames, so the value can pass the limit by a small step.
        // The upper bound makes sure that the light fades and doesn't jump. The same holds below
        // zero at the end.
        Assert.InRange(rays.Color.A, .6f, .7f);
        _app.Until(() => rays.Color.A <= 0);
        Assert.InRange(rays.Color.A, -.1f, 0);
    }

    [Fact]
    public void ObjectGroupsAppearOneAfterAnother()
    {
        var (first, second) = (new Particles { Emits = false }, new Particles { Emits = false });
        Add(new LabStorySpecialAnimation
        {
            labObjects = [new([first.Object], "_Fade", 0, 2), new([second.Object], "_Fade", 1, 2)],
            Children = [first, second]
        });
        _app.Advance(.6f);
        // After 0.6 seconds, the first group is complete and the second, which starts at 1 second,
        // is still at 0. Seen returns -1 for a missing value, so this 0 must really have been
        // written.
        Assert.Equal((1, 0), (Seen(first), Seen(second)));
        _app.Advance(1);
        Assert.Equal(1, Seen(second));

        static float Seen(Particles of) => of.Values.TryGet("_Fade", out Vector4 value) ? value.X : -1;
    }

    [Fact]
    public void AnimationsStartAndStopParticles()
    {
        var sparks = new Particles { Emits = false, Look = new() { Life = (5, 5) } };
        var effect = Add(new ParticleEffectComponent { effect = sparks, Children = [sparks] });
        effect.EmitOnce(7);
        // Single particles appear at once, even while the effect doesn't emit continuously.
        Assert.Equal(7, sparks.Count);
        effect.PlayEffectOnce();
        _app.Advance(1);
        Assert.True(sparks.Emits);
        Assert.InRange(sparks.Count, 1, 1000);
        effect.Stop();
        // Stopping only ends the supply of new particles. The existing ones live for five seconds,
        // so some must be left.
        Assert.False(sparks.Emits);
        Assert.NotEqual(0, sparks.Count);
    }

    [Fact]
    public void JamChangesToTheNextColour()
    {
        Look();
        var surface = new MeshRenderer { Mesh = Square(), Material = JamWaterEffect.JamMaterial, CastsShadow = false };
        var (cloud, sparks, more) = (new Particles { Emits = false }, new Particles { Emits = false }, new Particles { Emits = false });
        Color red = new(1, 0, 0), blue = new(0, 0, 1);
        var jam = Add(new JamWaterEffect
        {
            jamRender = surface,
            jamColors = [red, blue],
            cloudColors = [red, blue],
            sparksColors = [red, blue],
            cloudEffect = cloud,
            sparksEffect = sparks,
            sparks1Effect = more,
            Children = [surface, cloud, sparks, more],
        });
        // The surface is bluish before the change, so the last check can't pass unless PulseJam(0)
        // brings the first colour, red.
        Assert.True(Middle.B > Middle.R);
        jam.PulseThirdVFX();
        Assert.Equal((45, 50, 0), (cloud.Count, sparks.Count, more.Count));
        jam.PulseJam(0);
        // The pulse restarts the progress at 0, and the colour has changed when it reaches 1.
        Assert.Equal(0, jam.progress);
        _app.Advance(1);
        Assert.Equal(1, jam.progress);
        Assert.True(Middle.R > Middle.B);
    }

    [Fact]
    public void BedHasTheColoursOfItsPicture()
    {
        Look();
        var green = new Bitmap(1, 1, [0, 255, 0, 255]);
        // One pixel at 0.25 pixels per unit is 4 units wide, enough to cover the middle of the
        // screen. The rotation lays the picture flat, facing the camera.
        var picture = new SpriteRenderer { Sprite = new(green) { PixelsPerUnit = .25f } };
        picture.Object.Angles = new(90, 0, 0);
        App.Scenes.Persistent.Add(picture);
        picture.Object.Add(new BedView());
        _app.Frames(2);
        // The sprite itself is hidden, so the green in the middle must be drawn by the BedView.
        // The white background would fail the check for little red.
        Assert.False(picture.Enabled);
        Assert.True(Middle.G > .8f && Middle.R < .2f, $"{Middle}");
    }

    [Fact]
    public void CameraGivesShadersItsDepthTexture()
    {
        var camera = Look();
        camera.Object.Add(new DepthCopy());
        App.Scenes.Persistent.Add(new MeshRenderer { Mesh = Square(), Material = JamWaterEffect.JamMaterial });
        _app.Frames(2);
        // Shaders find the texture by this global name.
        Assert.True(App.Graphics.Globals.TryGet("_CameraDepthTexture", out Texture? depth));
        Assert.Equal(200, depth!.Width);
    }

    [Fact]
    public void ShadersReceiveTheProgressOfAnimations()
    {
        var board = Add(new MeshRenderer { Mesh = Square() });
        Add(new TextureShiftAnimationComponent
        {
            meshRenderers = [board],
            clamp = true,
            startValue = new(0, 2, 0, 9),
            finishValue = new(4, 2, 0, 9)
        }).progress = .25f;
        _app.Frames(2);
        Assert.True(board.SlotValues(0).TryGet("_TexOffset", out Vector4 shift));
        // A quarter of the way from 0 to 4 is 1, and Y stays 2. The 9s must not reach the shader,
        // which gets zeros instead.
        Assert.Equal(new(1, 2, 0, 0), shift);

        var edge = Add(new ExpansionCropComponent { renderers = [board], finishPosition = new(0, 8, 0) });
        edge.Object.Position = Vector3.UnitX;
        edge.progress = 1.7f;
        _app.Frames(2);
        Assert.True(board.Values.TryGet("_PlanePoint", out Vector4 point));
        // A progress of 1.7 counts as 1. The point is then the object's position (1, 0, 0) plus
        // the finish position (0, 8, 0).
        Assert.Equal(new(1, 8, 0, 0), point);

        var water = new Material(JamWaterEffect.JamMaterial.Shader);
        // The list contains null to check that missing materials are skipped. The sun shines
        // straight down, and the shader receives the opposite direction, towards the light.
        Add(new LightDirectionUpdater { transform = new("sun") { Angles = new(90, 0, 0) }, material = [null, water] });
        _app.Frames(2);
        Assert.True(water.Values.TryGet("_LightDirection", out Vector4 light));
        Assert.Equal(0, Vector4.Distance(Vector4.UnitY, light), 3);
    }

    /// <summary>Shaders can move a mesh outside its bounds, so these can be enlarged. Two objects with the same mesh must not enlarge them twice.</summary>
    [Fact]
    public void MeshBoundsCanBeEnlarged()
    {
        var square = Square();
        MeshRenderer[] balloons = [Add(new MeshRenderer { Mesh = square }), Add(new MeshRenderer { Mesh = square })];
        foreach (var balloon in balloons)
            balloon.Object.Add(new MeshBoundsComponent { AABBExpand = 3 });
        _app.Frames(2);
        // The square reaches from -2 to 2, and an expansion of 3 adds 1.5 on each side. If the
        // shared mesh were enlarged twice, the bounds would reach 5.
        Assert.All(balloons, balloon => Assert.Equal(new(new(-3.5f, -1.5f, -3.5f), new(3.5f, 1.5f, 3.5f)), balloon.WorldBounds));
    }

    /// <summary>Models with a negative scale get mirrored meshes and a positive scale. They must look as before, and equal models must share meshes.</summary>
    [Fact]
    public void MirroredModelHasNoNegativeScale()
    {
        var square = Square();
        // The doors are moved and turned inside their houses, so mirroring must also correct the
        // position and rotation of children.
        MeshRenderer[] doors = [.. Enumerable.Range(0, 2)
            .Select(_ => new MeshRenderer { Mesh = square, Object = { Position = new(2, 0, 1), Angles = new(0, 90, 0) } })];
        var houses = Array.ConvertAll(doors, door => Add(new MirrorMesh { Object = { Scale = new(-2, 1, 1) }, Children = [door] }));
        Vector3[] before = Corners();
        Array.ForEach(houses, house => house.FlipMesh());
        Assert.All(houses, house => Assert.Equal(new(2, 1, 1), house.Object.Scale));
        Assert.All(before.Zip(Corners()), corner => Assert.Equal(0, Vector3.Distance(corner.First, corner.Second), 3));
        Assert.NotSame(square, doors[0].Mesh);
        Assert.Same(doors[0].Mesh, doors[1].Mesh);

        // The scale is already positive, so this call must change nothing.
        houses[0].FlipMesh();
        Assert.Same(doors[0].Mesh, doors[1].Mesh);
        // Mirroring a second time must bring back the first mesh itself, not create a third one.
        houses[0].Object.Scale *= new Vector3(-1, 1, 1);
        houses[0].FlipMesh();
        Assert.Same(square, doors[0].Mesh);

        // Reads the door's current mesh at each call, so the second call uses the mirrored one.
        // The corners are compared in pairs, so their order must stay the same.
        Vector3[] Corners() => Array.ConvertAll(doors[0].Mesh!.Positions.ToArray(), doors[0].Object.ToWorld);
    }

    [Fact]
    public void TrailStartsAfterItsDelay()
    {
        var trail = Add(new TrailRenderer());
        trail.Object.Add(new DelayedTrail { delay = 1 });
        _app.Advance(.5f);
        Assert.False(trail.Enabled);
        _app.Advance(1);
        Assert.True(trail.Enabled);
    }

    [Fact]
    public void ModelPlaysARandomAnimationNowAndThen()
    {
        var model = Add(new FakeModel());
        var animation = model.Object.Add(new FBXAnimationController(FakeModel.State("default"), FakeModel.State("dance")));
        // Both ends of the delay are 2, so the random wait is exactly two seconds. The checks come
        // after 1, 2.5 and 3.5 seconds: before, during and after the dance.
        model.Object.Add(new PlayRandomAnimationComponent { animationController = animation, randomAnimations = ["dance"], delay = new(2, 2) });
        _app.Advance(1);
        Assert.Equal("default", model.PlayingAnimation);
        _app.Advance(1.5f);
        Assert.Equal("dance", model.PlayingAnimation);
        _app.Advance(1);
        Assert.Equal("default", model.PlayingAnimation);
    }

    [Fact]
    public void AnimalsOnClosedLandAreDarkened()
    {
        var area = Add(new SimpleArea());
        area.TryValidate();
        SceneObject inside = new("rabbit"), outside = new("fox") { Position = new(9, 0, 0) }, animals = new("animals") { Children = [inside, outside] };
        App.Scenes.Persistent.Add(animals);
        Add(new FarmVignetteBehaviour { obstaclesContainer = new("obstacles"), animalsContainer = animals, vignetteArea = area });
        _app.Frames(2);
        // The rabbit stands at the origin, inside the area, and gets an EntityView above it in the
        // hierarchy. The fox at X = 9 is outside and must get none.
        Assert.True(inside.GetAbove<EntityView>()!.underVignette);
        Assert.Null(outside.GetAbove<EntityView>());
    }

    [Fact]
    public void SpriteEffectTintsItsPicture()
    {
        Look();
        var picture = Add(new SpriteRenderer
        {
            Sprite = new(new Bitmap(1, 1, [0, 255, 0, 255])) { PixelsPerUnit = .25f },
            Object = { Angles = new(90, 0, 0) }
        });
        var plain = Middle;
        var effect = picture.Object.Add(new SpriteEffect { mainColor = new(.2f, .2f, .2f) });
        // Each use of Middle takes a new screenshot, so the tint must appear as soon as the effect
        // is added, and vanish when it is disabled.
        Assert.NotEqual(plain, Middle);
        effect.Enabled = false;
        Assert.Equal(plain, Middle);
    }

    /// <summary>
    /// The colour in the centre of the window, where the camera from Look shows the origin. Without
    /// that camera, the pixel says nothing about the tested object.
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
    /// The camera looks straight down, so objects must lie flat around the origin to be seen.
    /// </summary>
    static Camera Look() =>
        App.Scenes.Persistent.Add(new Camera { Background = Color.White, Orthographic = true, Object = { Position = new(0, 10, 0), Angles = new(90, 0, 0) } });

    static T Add<T>(T thing) where T : Component => App.Scenes.Persistent.Add(thing);

    /// <summary>
    /// Makes a flat square, 4 units wide, whose corners run clockwise seen from above, so it faces
    /// up to the camera. Each call returns a new mesh, so tests can check which objects share one.
    /// </summary>
    static Mesh Square()
    {
        var square = new Mesh();
        square.SetPositions([new(-2, 0, -2), new(-2, 0, 2), new(2, 0, 2), new(2, 0, -2)]);
        square.SetTriangles([0, 1, 2, 0, 2, 3]);
        return square;
    }
}
