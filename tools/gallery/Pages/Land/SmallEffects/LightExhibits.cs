namespace Corvane.Gallery;

/// <summary>Presents components for light, mist and visibility.</summary>
static class LightExhibits
{
    static readonly Color MistColor = Color.Hex(0xDDEAF0), LampYellow = Color.Hex(0xFFD964);

    public static Task<Exhibit[]> Create() => Task.WhenAll(Fireflies(), Lamp(), Mist(), Arrival());

    static async Task<Exhibit> Fireflies()
    {
        var night = new Diorama(height: 3.8f, middle: .8f);
        TurnToDusk(night);
        await Task.WhenAll(
            night.PlaceModel("oldWell", -.3f, .8f),
            night.PlaceModel("reeds1", -1.6f, -.6f),
            night.PlaceModel("reeds2", 1.3f, 1.4f),
            night.PlaceModel("log", .8f, -.6f, 30),
            night.PlaceModel("flowers2", -.6f, -1),
            night.PlaceModel("bush", 2.4f, .4f));
        // Each of the six fireflies appears at a random one of these places, again and again.
        SceneObject[] positions = [.. Enumerable.Range(0, 12).Select(i => new SceneObject("place") { Position = GetFireflyPlace(i) })];
        for (int i = 0; i < 6; i++)
            night.Add(new LightController
            {
                Positions = positions,
                lightPoint = Firefly,
                delay = new(0, 1),
                timing = new(.3f, 1.5f),
                spawnTime = .3f,
                destroyTime = .7f
            });
        return new("LightController", "Shows a light at changing positions, such as a firefly or a glint.", night);

        SceneObject Firefly() => new("firefly")
        {
            Children = [Glow(.9f, LampYellow), Glow(.3f, Color.White)],
            Rotation = night.ToCamera,
        };
    }

    /// <summary>Returns one of the points at which fireflies appear. They are on an ellipse around the middle of the land, at four heights.</summary>
    static Vector3 GetFireflyPlace(int index)
    {
        // The golden angle, in radians. It spreads any number of points over the whole ellipse.
        float angle = index * 2.4f;
        float height = .5f + index % 4 * .35f;
        return new(1.9f * MathF.Sin(angle), height, 1.2f * MathF.Cos(angle));
    }

    /// <summary>Tints everything on the land dark blue.</summary>
    static void TurnToDusk(Diorama diorama) => diorama.Land.Add(new RenderGroup()).Values.Set("_Color", Color.Hex(0x4A5C9C));

    /// <param name="size">The width of the glow, in world units.</param>
    static SpriteRenderer Glow(float size, Color color)
    {
        var sprite = App.Assets.Get<Sprite>("fx-glow");
        return new() { Sprite = sprite, Color = color, Object = { Scale = new(size * sprite.PixelsPerUnit / sprite.Pixels.Width) } };
    }

    static async Task<Exhibit> Lamp()
    {
        var diorama = new Diorama(height: 2.4f, middle: .65f);
        var statue = await diorama.PlaceModel("catStatue", turn: 20);
        var stone = diorama.Own(LightDirectionUpdater.CreateMaterial());
        foreach (var part in statue.AllBelow<MeshRenderer>())
        {
            part.Material = stone;
            // Only the lamp lights the statue. The dusk would tint it, and its shadow would have the direction of the sunlight.
            part.IgnoresGroup = true;
            part.CastsShadow = false;
        }
        TurnToDusk(diorama);
        // The lamp is in the middle of the statue, and turns to change the light's direction. Its visible glow circles around the statue.
        var glow = new SceneObject("glow") { Position = new(0, 0, -1.5f), Children = [Glow(1.1f, LampYellow), Glow(.4f, Color.White)] };
        var lamp = new SceneObject("lamp") { Position = new(0, .6f, 0), Children = [glow] };
        var light = diorama.Add(new LightDirectionUpdater { transform = lamp, color = Color.Hex(0x4A4A86), material = [stone], Children = [lamp] });
        return new("LightDirectionUpdater", "Sets the direction of the light and the darkness of shadows for materials.", diorama,
            new Slider("Lamp", .15f, share =>
            {
                lamp.Angles = new(20, -110 + 230 * share, 0);
                glow.WorldRotation = diorama.ToCamera;
                light.Enabled = true; // The component applies the new direction once, and then disables itself again.
            }));
    }

    static async Task<Exhibit> Mist()
    {
        var wood = new Diorama();
        await Task.WhenAll(
        [
            wood.PlaceModel("bench", -1, -6.2f, 160),
            wood.PlaceModel("lanternPost", .9f, -6.5f),
            .. Enumerable.Range(0, 24).Select(PlantPine),
        ]);
        // This camera is in front of the forest and has a perspective view, so that the distance of each tree matters.
        var camera = wood.Camera;
        camera.Orthographic = false;
        camera.FieldOfView = 26;
        camera.Near = 3;
        camera.Far = 60;
        camera.Background = MistColor;
        camera.Object.Position = new(0, 1.7f, -13);
        camera.Object.Angles = new(4, 0, 0);
        camera.Object.Add(new DepthCopy());
        var mist = wood.Own(DepthCopy.CreateMist());
        // The mist is a white pixel, enlarged to cover the whole view. Its material makes it transparent in front of near objects.
        camera.Object.AddChild(new SpriteRenderer
        {
            Sprite = new(Bitmap.White) { PixelsPerUnit = .1f },
            Material = mist,
            Color = MistColor,
            SortingOrder = 1,
            Object = { Position = new(0, 0, 4) }
        });
        return new("DepthCopy", "Tells shaders how far away objects are, for mist, foam and soft edges.", wood, new Slider("Mist", .5f, share =>
        {
            // The depths at which the mist begins and at which it is opaque, from 0 at the camera's near plane to 1 at its far plane.
            float start = .95f - .3f * share, end = 1.02f - .1f * share;
            mist.Values.Set("_Reach", new Vector4(start, end, 0, 0));
        }));

        // The pines form an avenue that leads away from the camera: one on the left, the next one on the right.
        Task<SceneObject> PlantPine(int i)
        {
            int side = i % 2 == 0 ? -1 : 1;
            float distance = 1.8f + i % 3 * 1.3f;
            return wood.PlaceModel($"pine{i % 3 + 1}", side * distance, -8 + i * .9f, i * 70);
        }
    }

    static async Task<Exhibit> Arrival()
    {
        var diorama = new Diorama(height: 2.4f, middle: .5f);
        var chest = await diorama.PlaceModel("seaChest", turn: -20, size: 1.8f);
        var shine = diorama.Own(PassActivationTime.CreateArrival());
        foreach (var part in chest.AllBelow<MeshRenderer>())
            part.Material = shine;
        chest.Add(new PassActivationTime { mat = shine });
        return new("PassActivationTime", "Tells a shader when its object appeared, so that it can start an effect.", diorama, Exhibit.Button("Show again", () =>
        {
            // The component passes the time whenever its object becomes active.
            chest.Active = false;
            chest.Active = true;
        }));
    }
}
