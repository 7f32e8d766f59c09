/*
 * Builds five scenes with flat pictures, and connects each component to the controls that change
 * it. The pictures are loaded sprites, except in Beds, where TakePicture renders a model once into
 * a sprite that all the beds share. Cut turns an outline into the mesh, texture coordinates and
 * click area of a picture, and Somewhere picks the random points for Scattered. Plant and Scatter
 * are local functions that run once during setup and again on each click, so they must cope with
 * both an empty and a filled scene.
 */
namespace Corvane.Gallery;

/// <summary>Presents components that show or change flat pictures in the world.</summary>
static class PictureExhibits
{
    public static Task<Exhibit[]> Create() => Task.WhenAll(CutOut(), Outlined(), Beds(), Scattered(), Followers());

    static async Task<Exhibit> CutOut()
    {
        // This is the outline of a small pine. Its coordinates range from 0 to 1, starting at the lower left corner of the picture.
        Vector2[] shape = [new(.44f, .02f), new(.44f, .1f), new(.22f, .12f), new(.5f, .9f), new(.78f, .12f), new(.56f, .1f), new(.56f, .02f)];
        var pine = await App.Assets.LoadAsync<Sprite>("wildSapling");
        var diorama = new Diorama(2.6f, .6f);
        // The values -1, 0 and 1 give scales of 1.2, 1 and .8, from the nearest corner of the row
        // to the other end. Only the last picture is flipped.
        for (int i = -1; i <= 1; i++)
        {
            // The turn of -45 degrees makes the width of each picture run along the direction (1,
            // 0, 1), in which the three are lined up.
            var picture = new PrefabHelper
            {
                Scale = 1 - i * .2f,
                flip = i > 0,
                Object = { Position = new Vector3(1, 0, 1) * (.8f * i), Angles = new(0, -45, 0) }
            };
            Cut(picture, pine, shape);
            diorama.Add(picture);
        }
        // A clicked picture briefly becomes narrower and taller, for half a second.
        diorama.Clicked = picture => picture.PunchScale(new(-.1f, .25f, 0), .5f);
        return new("PrefabHelper", "Cuts a picture out along an outline. Only the area inside it receives clicks.", diorama);
    }

    /// <summary>Cuts a sprite out along an outline.</summary>
    /// <param name="picture">Receives the result.</param>
    /// <param name="sprite">The sprite. The middle of its lower edge will be at the object's position.</param>
    /// <param name="shape">The corners of the outline, with coordinates from 0 to 1.</param>
    static void Cut(PrefabHelper picture, Sprite sprite, Vector2[] shape)
    {
        // The camera looks down, so upright pictures appear shorter by this factor. PrefabHelper expects the area for clicks as the camera sees it.
        const float Foreshortened = .866f;
        // The size of the sprite in world units, which converts the outline's shares into
        // distances.
        var size = sprite.Pixels.Size / sprite.PixelsPerUnit;
        // Subtracting .5 from X only puts the origin at the middle of the lower edge. For a sprite
        // 2 units wide and 3 high, the corner (.5, .9) becomes (0, 2.7).
        Vector2[] corners = Array.ConvertAll(shape, corner => (corner - new Vector2(.5f, 0)) * size);
        // The mesh is disposed when this method returns, so it only serves to hand the triangles
        // to SetData.
        using var mesh = new Mesh();
        mesh.SetPositions(Array.ConvertAll(corners, corner => new Vector3(corner, 0)));
        // The triangulator gets the same array as the mesh, so its indices fit the mesh's
        // vertices.
        mesh.SetTriangles(new Triangulator(corners).Triangulate());
        // The sprite can be a part of a larger texture, so its corners are first converted to
        // pixels of that texture. For a sprite of 200 x 200 pixels at (100, 0) in a texture of 400
        // x 400, (.5, .9) becomes (.5, .45). Both arrays keep the order of the mesh's vertices.
        picture.SetData(sprite, mesh,
            Array.ConvertAll(shape, corner => (sprite.Pixels.Min + corner * sprite.Pixels.Size) / new Vector2(sprite.Texture.Width, sprite.Texture.Height)),
            Array.ConvertAll(corners, corner => corner with { Y = corner.Y * Foreshortened }));
    }

    static async Task<Exhibit> Outlined()
    {
        var shrub = await App.Assets.LoadAsync<Sprite>("wildShrub");
        var diorama = new Diorama(3, .5f);
        var effects = new List<SpriteEffect>();
        // The second and third effects set the outline to 0, so that each picture shows a single
        // feature. The index places the pictures at -.85, 0 and .85 along the diagonal.
        foreach (var (i, effect) in new SpriteEffect[]
        {
            new() { outline = 4 },
            new() { outline = 0, useBlink = true },
            new() { outline = 0, mainColor = Color.Hex(0xF58D80) },
        }.Index())
        {
            var picture = new SpriteRenderer { Sprite = shrub, Object = { Position = new Vector3(1, 0, 1) * (.85f * (i - 1)), Rotation = diorama.ToCamera } };
            picture.Object.Add(effect);
            diorama.Land.AddChild(picture);
            effects.Add(effect);
        }
        // Each effect is switched by its own state. The pictures themselves stay enabled.
        return new("SpriteEffect", "Outlines a picture, makes it blink, or tints it.", diorama,
            Exhibit.Button("On and off", () => effects.ForEach(effect => effect.Enabled = !effect.Enabled)));
    }

    static async Task<Exhibit> Beds()
    {
        var garden = new Diorama(5.6f, .2f);
        // Rendered once and before the first call of Plant, which uses this sprite for all nine
        // beds.
        var bed = await TakePicture(garden, "flowerBed");
        Plant();
        return new("BedView", "Shows a picture of a garden bed with a random brightness.", garden, Exhibit.Button("Plant anew", Plant));

        void Plant()
        {
            // The array is needed because destroying objects changes the hierarchy that is being
            // searched. On the first call it is empty.
            foreach (var old in garden.Land.AllBelow<BedView>().ToArray())
                old.DestroyObject();
            // The pictures are moved towards the camera, where the ground can't hide parts of them. They still look the same.
            var before = garden.Camera.Object.Forward * -3;
            for (int x = -1; x <= 1; x++)
                for (int z = -1; z <= 1; z++)
                    garden.Land.AddChild(new SpriteRenderer
                    {
                        Sprite = bed,
                        FlipX = Random.Shared.Next(2) == 0,
                        Object = { Position = before + new Vector3(x, 0, z) * 1.7f, Rotation = garden.ToCamera },
                        With = [new BedView()]
                    });
        }
    }

    /// <summary>Renders a model from the direction of the game's camera, with a transparent background.</summary>
    /// <param name="owner">Destroys the picture together with itself.</param>
    static async Task<Sprite> TakePicture(Diorama owner, string model)
    {
        // At 128 pixels per unit, the 256 pixels make a sprite 2 units wide.
        const int Pixels = 256;
        // The model gets a scene of its own, and the camera is limited to that scene, so nothing
        // else appears in the picture.
        var scene = App.Scenes.Create("Picture");
        scene.Add(await App.Assets.BuildAsync(model));
        var camera = scene.Add(LandPage.CreateCamera(0, 0, 2));
        (camera.OnlyScene, camera.Background, camera.Enabled) = (scene, Color.Clear, false);
        // The target belongs to the owner and not to the temporary scene, so the picture outlasts
        // the unloading below.
        var picture = owner.Own(new RenderTarget(Pixels, Pixels));
        camera.Render(picture);
        await scene.UnloadAsync();
        return new(picture) { PixelsPerUnit = Pixels / 2f };
    }

    static async Task<Exhibit> Scattered()
    {
        var plants = await Task.WhenAll(new[] { "wildGrass1", "wildDaisy", "wildPoppy", "wildBell" }.Select(name => App.Assets.LoadAsync<Sprite>(name)));
        var meadow = new Diorama(2.3f, .1f);
        var ground = new Material(Shader.Sprite);
        // The radius equals the slider's initial value: .4 + 1.6 * .5 = 1.2.
        var area = new DecalArea { material = meadow.Own(ground), radius = 1.2f, Object = { Angles = DecalArea.OnGround } };
        Scatter();
        meadow.Add(area);
        // The slider sets only the radius. New positions that fit it are drawn when Scatter is
        // clicked.
        return new("DecalArea", "Scatters small pictures over an area, in a single mesh.", meadow,
            new Slider("radius", .5f, share => area.radius = .4f + 1.6f * share), Exhibit.Button("Scatter", () =>
            {
                Scatter();
                area.DoValidate();
            }));

        // Each of the four plants gets 12 positions, 48 in all, within the radius at the time of
        // the call.
        void Scatter() => area.decals = [.. plants.Select(plant => new DecalGroup
        {
            sprite = plant,
            positions = [.. Enumerable.Range(0, 12).Select(_ => Somewhere(area.radius))],
        })];
    }

    static Vector2 Somewhere(float radius)
    {
        var (sin, cos) = MathF.SinCos(MathUtils.Random(MathF.Tau));
        // The square root spreads the points evenly. A random value of .25 gives half the radius,
        // and the circle of that size has a quarter of the area. Without the root, the points
        // would crowd in the middle.
        return new Vector2(sin, cos) * (radius * MathF.Sqrt(MathUtils.Random(1)));
    }

    static async Task<Exhibit> Followers()
    {
        var diorama = new Diorama(2.4f, .5f);
        var camera = diorama.Camera;
        // Each move of the slider starts from these values, so turns don't add up.
        var (position, angles) = (camera.Object.Position, camera.Object.Angles);
        var cat = await diorama.PlaceModel("catStatue", -.5f, -.5f, size: .8f);
        cat.Add(new ViewOnCamera { Viewer = camera });
        diorama.Land.AddChild(new SpriteRenderer
        {
            Sprite = await App.Assets.LoadAsync<Sprite>("wildShrub"),
            Object = { Position = new(.6f, 0, .6f) },
            With = [new ViewOnCameraUI { Viewer = camera }]
        });
        return new("ViewOnCamera", "Turns the front of an object to the camera. ViewOnCameraUI keeps a flat picture parallel to the screen.", diorama,
            new Slider("Camera", .5f, share =>
            {
                // The slider's range from 0 to 1 becomes -90 to 90 degrees, with no turn in the
                // middle.
                float turn = 180 * (share - .5f);
                // The position circles around the vertical axis through the origin, and the angles
                // change by the same amount, so the camera keeps facing the same point.
                camera.Object.Position = Vector3.Transform(position, Rotation.FromDegrees(0, turn, 0));
                camera.Object.Angles = angles + new Vector3(0, turn, 0);
            }));
    }
}
