namespace Corvane.Gallery;

/// <summary>Presents components for light, mist and visibility.</summary>
static class LightExhibits
{
    static readonly Color Veil = Color.Hex(0xDDEAF0), Dusk = Color.Hex(0x4A5C9C);

    public static Task<Exhibit[]> Create() => Task.WhenAll(Fireflies(), Lamp(), Mist(), Arrival());

    static async Task<Exhibit> Fireflies()
    {
        var night = new Diorama(3.8f, .8f);
        night.Land.Add(new RenderGroup()).Values.Set("_Color", Dusk);
        await Task.WhenAll(
            night.PlaceModel("oldWell", -.3f, .8f),
            night.PlaceModel("reeds1", -1.6f, -.6f),
            night.PlaceModel("reeds2", 1.3f, 1.4f),
            night.PlaceModel("log", .8f, -.6f, 30),
            night.PlaceModel("flowers2", -.6f, -1),
            night.PlaceModel("bush", 2.4f, .4f));
        SceneObject[] positions = [.. Enumerable.Range(0, 12).Select(i =>
            new SceneObject("place") { Position = new(1.9f * MathF.Sin(i * 2.4f), .5f + i % 4 * .35f, 1.2f * MathF.Cos(i * 2.4f)) })];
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
            Children = [Glow(.9f, Color.Hex(0xFFD964)), Glow(.3f, Color.White)],
            Rotation = night.ToCamera,
        };
    }

    static SpriteRenderer Glow(float size, Color color)
    {
        var sprite = App.Assets.Get<Sprite>("fx-glow");
        return new() { Sprite = sprite, Color = color, Object = { Scale = new(size * sprite.PixelsPerUnit / sprite.Pixels.Width) } };
    }

    static async Task<Exhibit> Lamp()
    {
        var diorama = new Diorama(2.4f, .65f);
        var statue = await diorama.PlaceModel("catStatue", turn: 20);
        var stone = diorama.Own(LightDirectionUpdater.CreateMaterial());
        foreach (var part in statue.AllBelow<MeshRenderer>())
            (part.Material, part.IgnoresGroup, part.CastsShadow) = (stone, true, false);
        diorama.Land.Add(new RenderGroup()).Values.Set("_Color", Dusk);
        var glow = new SceneObject("glow") { Position = new(0, 0, -1.5f), Children = [Glow(1.1f, Color.Hex(0xFFD964)), Glow(.4f, Color.White)] };
        var lamp = new SceneObject("lamp") { Position = new(0, .6f, 0), Children = [glow] };
        var light = diorama.Add(new LightDirectionUpdater { transform = lamp, color = Color.Hex(0x4A4A86), material = [stone], Children = [lamp] });
        return new("LightDirectionUpdater", "Sets the direction of the light and the darkness of shadows for materials.", diorama,
            new Slider("Lamp", .15f, share =>
            {
                lamp.Angles = new(20, -110 + 230 * share, 0);
                glow.WorldRotation = diorama.ToCamera;
                light.Enabled = true;
            }));
    }

    static async Task<Exhibit> Mist()
    {
        var wood = new Diorama();
        await Task.WhenAll(
        [
            wood.PlaceModel("bench", -1, -6.2f, 160),
            wood.PlaceModel("lanternPost", .9f, -6.5f),
            .. Enumerable.Range(0, 24).Select(i => wood.PlaceModel($"pine{i % 3 + 1}", (i % 2 * 2 - 1) * (1.8f + i % 3 * 1.3f), -8 + i * .9f, i * 70)),
        ]);
        // This camera is in front of the forest and has a perspective view, so that the distance of each tree matters.
        var eye = wood.Camera;
        (eye.Orthographic, eye.FieldOfView, eye.Near, eye.Far, eye.Background) = (false, 26, 3, 60, Veil);
        (eye.Object.Position, eye.Object.Angles) = (new(0, 1.7f, -13), new(4, 0, 0));
        wood.Camera.Object.Add(new DepthCopy());
        var mist = wood.Own(DepthCopy.CreateMist());
        eye.Object.AddChild(new SpriteRenderer
        {
            Sprite = new(Bitmap.White) { PixelsPerUnit = .1f },
            Material = mist,
            Color = Veil,
            SortingOrder = 1,
            Object = { Position = new(0, 0, 4) }
        });
        return new("DepthCopy", "Tells shaders how far away objects are, for mist, foam and soft edges.", wood, new Slider("Mist", .5f, share =>
            mist.Values.Set("_Reach", new Vector4(.95f - .3f * share, 1.02f - .1f * share, 0, 0))));
    }

    static async Task<Exhibit> Arrival()
    {
        var diorama = new Diorama(2.4f, .5f);
        var chest = await diorama.PlaceModel("seaChest", turn: -20, size: 1.8f);
        var shine = diorama.Own(PassActivationTime.CreateArrival());
        foreach (var part in chest.AllBelow<MeshRenderer>())
            part.Material = shine;
        chest.Add(new PassActivationTime { mat = shine });
        return new("PassActivationTime", "Tells a shader when its object appeared, so that it can start an effect.", diorama, Exhibit.Button("Show again", () =>
        {
            chest.Active = false;
            chest.Active = true;
        }));
    }
}
