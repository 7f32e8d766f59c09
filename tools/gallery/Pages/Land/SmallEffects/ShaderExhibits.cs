/*
 * Builds four scenes for components that feed values to shaders or adjust meshes for them. Balloon
 * is shared by Balloons and Boxes, while Band and Arrows create the mesh of a rainbow stripe and
 * the texture of the belt. Most of the movement happens in shaders or clips, so the methods only
 * set starting values. In Boxes, two private components run on each update: Lift moves the camera,
 * and BoxAround redraws the bounds of a balloon.
 */
namespace Corvane.Gallery;

/// <summary>Presents components that control how shaders move and show meshes.</summary>
static class ShaderExhibits
{
    /// <summary>
    /// The order matters: Boxes takes the entries 0 and 2, and its description calls the first one
    /// red.
    /// </summary>
    static readonly int[] Colors = [0xE2574C, 0xF5B134, 0x69B23E, 0x4C9BD6, 0x9B6BC9];

    public static Task<Exhibit[]> Create() => Task.WhenAll(Balloons(), Rainbow(), Belt(), Boxes());

    static async Task<Exhibit> Balloons()
    {
        var sky = new Diorama(2.4f, .8f);
        foreach (var (i, color) in Colors.Index())
        {
            // Subtracting 2 centres the five balloons, at -1.1 to 1.1 on both axes. With another
            // number of colours, the row would be off centre.
            var balloon = await Balloon(sky, new((i - 2) * .55f, .5f, (i - 2) * .55f), color);
            balloon.Object.Add(new SetBaloonOffset());
        }
        return new("SetBaloonOffset", "Makes identical balloons move at different times.", sky);
    }

    static async Task<MeshRenderer> Balloon(Diorama sky, Vector3 position, int color)
    {
        var balloon = (await sky.PlaceModel("balloon")).GetBelow<MeshRenderer>()!;
        // The position is added and not assigned, so that the offset of the mesh within its model
        // is kept.
        balloon.Object.Position += position;
        balloon.Material = SetBaloonOffset.Material;
        // The colour is set on the renderer and not on the material, which the balloons share.
        balloon.Values.Set("_Color", Color.Hex(color));
        return balloon;
    }

    static Task<Exhibit> Rainbow()
    {
        var sky = new Diorama(4.4f, 1.6f);
        var arch = new SceneObject("rainbow") { Rotation = sky.ToCamera };
        foreach (var (i, color) in Colors.Index())
        {
            // The radius shrinks by exactly the width of a band, so the bands touch: the first
            // reaches from 2.6 down to 2.34, where the second begins.
            var band = new MeshRenderer
            {
                Mesh = sky.Own(Band(2.6f - i * .26f, .26f, Color.Hex(color))),
                Material = SetRainbowVertexMovementOffset.Material,
                CastsShadow = false
            };
            band.Object.Add(new SetRainbowVertexMovementOffset { ValueA = .09f, ValueC = i * .5f });
            arch.AddChild(band);
        }
        sky.Land.AddChild(arch);
        // Nothing is awaited here, so the finished exhibit is wrapped in a task to fit into
        // Task.WhenAll.
        return Task.FromResult<Exhibit>(new("SetRainbowVertexMovementOffset", "Sets how far each mesh waves, and when it begins.", sky));
    }

    /// <summary>Creates half a ring.</summary>
    static Mesh Band(float radius, float width, Color color)
    {
        const int Steps = 40;
        var (points, along, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (int i = 0; i <= Steps; i++)
        {
            // The angle goes from 0 to 180 degrees, so the points run from the left end over the
            // top to the right end.
            var (sin, cos) = MathF.SinCos(MathF.PI * i / Steps);
            // Each step adds an inner and an outer point, at the indices 2 * i and 2 * i + 1. The
            // triangles below rely on this order.
            points.AddRange([new Vector3(-cos, sin, 0) * (radius - width), new Vector3(-cos, sin, 0) * radius]);
            along.AddRange([new(i / (float)Steps, 0), new(i / (float)Steps, 1)]);
            // Two triangles join each step to the previous one, so the first step has none. Step 1
            // adds (0, 1, 2) and (2, 1, 3).
            if (i > 0)
                triangles.AddRange([2 * i - 2, 2 * i - 1, 2 * i, 2 * i, 2 * i - 1, 2 * i + 1]);
        }
        var mesh = new Mesh("Band");
        mesh.SetPositions(points.ToArray());
        mesh.SetColors([.. points.Select(_ => color)]);
        mesh.SetUV(0, along.ToArray());
        mesh.SetTriangles(triangles.ToArray());
        return mesh;
    }

    static async Task<Exhibit> Belt()
    {
        var yard = new Diorama(3.4f, .3f);
        await Task.WhenAll(yard.PlaceModel("milkCans", -.6f, 1.3f), yard.PlaceModel("hayBale", 1.2f, 1.5f), yard.PlaceModel("woodenBench", -.2f, -1.4f, 180));
        var belt = new LandBuilder();
        belt.Add(Color.White, new(-5, .05f, -.5f), new(-5, .05f, .5f), new(5, .05f, .5f), new(5, .05f, -.5f));
        var mesh = yard.Own(belt.Build("Belt"));
        // The coordinates follow the order of the four corners above. The belt is 10 units long
        // and 1 wide, so the texture repeats ten times without distortion.
        mesh.SetUV(0, [new Vector2(0, 0), new(0, 1), new(10, 1), new(10, 0)]);
        var renderer = new MeshRenderer { Mesh = mesh, Material = TextureShiftAnimationComponent.Material, CastsShadow = false };
        renderer.Values.Set("_MainTex", yard.Own(Arrows()));
        // A shift by one whole tile ends with the same picture as it began, so the clip can start
        // over without a visible jump.
        var shift = new TextureShiftAnimationComponent { finishValue = new(-1, 0, 0, 0), meshRenderers = [renderer] };
        renderer.Object.Add(shift);
        renderer.Object.Add(new ClipPlayer()).Add(new Clip<TextureShiftAnimationComponent>(1, static (texture, moment) => texture.progress = moment));
        yard.Land.AddChild(renderer);
        return new("TextureShiftAnimationComponent", "Lets clips move a texture, as on belts, streams and signs.", yard);
    }

    static Bitmap Arrows()
    {
        const int Side = 64;
        byte[] pixels = new byte[Side * Side * 4];
        for (int i = 0; i < Side * Side; i++)
        {
            // Each row is shifted by its distance from the middle row, which bends the stripe into
            // an arrow that points right. In row 32 the columns 21 to 39 are white, in row 12 the
            // columns 1 to 19. The remainder lets the arrow continue at the opposite edge.
            int column = (i % Side + Math.Abs(i / Side - Side / 2)) % Side;
            var color = column is > 20 and < 40 && i / Side is > 8 and < 56 ? Palette.White : Palette.Wood.Face;
            (pixels[4 * i], pixels[4 * i + 1], pixels[4 * i + 2], pixels[4 * i + 3]) =
                ((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), 255);
        }
        // Repeating is necessary because the belt's texture coordinates go up to 10.
        return new(Side, Side, pixels) { Repeats = true };
    }

    /// <summary>Shows two balloons with their bounds, and a camera that moves up and down. A balloon disappears when its bounds are out of view.</summary>
    static async Task<Exhibit> Boxes()
    {
        const float Rise = 1.2f;
        var sky = new Diorama(4.2f);
        MeshRenderer small = await Balloon(sky, new(-.8f, Rise, -.8f), Colors[0]), large = await Balloon(sky, new(.8f, Rise, .8f), Colors[2]);
        foreach (var balloon in new[] { small, large })
        {
            balloon.Values.Set("_Height", Rise);
            sky.Add(new BoxAround(balloon));
        }
        // The new bounds apply to the mesh, so this balloon needs a copy of its own.
        large.Mesh = sky.Own(large.Mesh!.Transformed(Matrix4x4.Identity));
        // Only the large balloon gets wider bounds, by 2.4, to allow for movement in the shader,
        // which a mesh's own bounds don't include.
        large.Object.Add(new MeshBoundsComponent { AABBExpand = 2 * Rise });
        sky.Camera.Object.Add(new Lift());
        return new("MeshBoundsComponent", "Enlarges the bounds that decide whether a mesh is drawn. The red balloon doesn't have this component.", sky);
    }

    /// <summary>Moves the camera up and down, to show that a balloon disappears when its bounds are out of view.</summary>
    sealed class Lift : Component, IUpdate
    {
        Vector3 _rest;

        /// <summary>
        /// The starting position is kept because each update replaces the current one.
        /// </summary>
        protected override void OnStart() => _rest = Object.Position;

        /// <summary>
        /// The offset swings between -.6 and 3.8 units, about once every 3.1 seconds. The remainder
        /// is taken before the conversion to float, which would lose precision with large times.
        /// </summary>
        void IUpdate.Update() => Object.Position = _rest + new Vector3(0, 1.6f + 2.2f * MathF.Sin(2 * (float)(App.Clock.Now % 3600)), 0);
    }

    /// <summary>Draws the bounds of an object.</summary>
    sealed class BoxAround(Renderer thing) : Component, IUpdate
    {
        readonly LineRenderer _line = new() { Width = .03f, Colors = Palette.White };

        protected override void OnCreate() => Object.AddChild(_line);

        void IUpdate.Update()
        {
            // The bounds are read again on each update, so the box follows changes to them.
            var (min, max) = thing.WorldBounds;
            Vector3 At(int x, int y, int z) => new(x == 0 ? min.X : max.X, y == 0 ? min.Y : max.Y, z == 0 ? min.Z : max.Z);
            // One continuous line draws all 12 edges. Three corners meet a dead end, so three
            // vertical edges are drawn twice, which makes 15 segments from 16 points.
            _line.SetPoints(
            [
                At(0, 0, 0), At(1, 0, 0), At(1, 0, 1), At(0, 0, 1), At(0, 0, 0), At(0, 1, 0), At(1, 1, 0), At(1, 0, 0), At(1, 1, 0),
                At(1, 1, 1), At(1, 0, 1), At(1, 1, 1), At(0, 1, 1), At(0, 0, 1), At(0, 1, 1), At(0, 1, 0),
            ]);
        }
    }
}
