/*
 * Builds four small scenes, each around one component, and returns them with the slider or buttons
 * that drive it. Create starts the four methods together and finishes when the last scene is
 * ready. Each method loads its model, adds the component to a Diorama and passes lambdas to the
 * controls. These lambdas keep hold of the component, so the controls act on the live scene after
 * the method has returned.
 */
namespace Corvane.Gallery;

/// <summary>Presents components that show, hide or change something at a certain moment.</summary>
/// <remarks>Positions are in world units, relative to the middle of the scene on the ground.</remarks>
static class MomentExhibits
{
    /// <summary>The height of the liquid in the bowl.</summary>
    const float JamHeight = .47f;

    /// <summary>
    /// Task.WhenAll keeps the order of its arguments, so the exhibits come in this order however
    /// long each model takes to load.
    /// </summary>
    public static Task<Exhibit[]> Create() => Task.WhenAll(CroppedHouse(), HiddenHeart(), Fountain(), JamBowl());

    static async Task<Exhibit> CroppedHouse()
    {
        var diorama = new Diorama(3.6f, .8f);
        // The model must be complete before the next step, which copies the list of its renderers
        // only once.
        var house = await diorama.PlaceModel("bakery");
        // Everything above the edge is hidden, because this object's forward direction points upwards.
        var edge = diorama.Add(new ExpansionCropComponent
        {
            renderers = [.. house.AllBelow<MeshRenderer>().ToArray()],
            finishPosition = new(0, 2.4f, 0),
            Object = { Angles = new(-90, 0, 0) }
        });
        return new("ExpansionCropComponent", "Makes an object appear or disappear behind a moving edge.", diorama,
            new Slider("progress", .4f, share => edge.progress = share));
    }

    static async Task<Exhibit> HiddenHeart()
    {
        var diorama = new Diorama(2.6f, .85f);
        await diorama.PlaceModel("cow", turn: 20);
        // The heart floats above the cow's back.
        var heart = new SpriteRenderer
        {
            Sprite = App.Assets.Get<Sprite>("fx-heart"),
            Color = Color.Hex(0xE2574C),
            Object = { Position = new(.3f, 1.75f, -.3f), Rotation = diorama.ToCamera, Scale = new(.4f) }
        };
        // The component is on the heart's own object, so it hides the heart and leaves the cow
        // visible.
        heart.Object.Add(new SetInactive());
        diorama.Land.AddChild(heart);
        // The button only shows the heart. Hiding it again is left to SetInactive.
        return new("SetInactive", "Hides an object some time after it has appeared.", diorama, Exhibit.Button("Show", () => heart.Object.Active = true));
    }

    static async Task<Exhibit> Fountain()
    {
        // A drop that flies straight up at speed 3 rises by 3 * 3 / (2 * 4.5) = 1 unit. At 40
        // drops per second and an average life of one second, about 40 are in the air.
        var diorama = new Diorama(3.2f, .9f);
        await diorama.PlaceModel("squareFountain");
        var drops = new Particles
        {
            CastsShadow = false,
            Look = new()
            {
                Sprite = App.Assets.Get<Sprite>("fx-drop"),
                PerSecond = 40,
                Life = (.8f, 1.2f),
                Speed = (2.2f, 3),
                Spread = 16,
                Size = (.1f, .2f),
                Gravity = new(0, -4.5f, 0),
                Colors = Color.Hex(0xBFE9FF)
            },
            // The drops start at the top of the fountain.
            Object = { Position = new(0, 1.3f, 0) },
        };
        // The particles are passed twice: as the target that the component controls, and as its
        // child, which puts them into the scene.
        var water = diorama.Add(new ParticleEffectComponent { effect = drops, Children = [drops] });
        return new("ParticleEffectComponent", "Lets clips and buttons start and stop particles, or emit a burst.", diorama,
            Exhibit.Button("Play", water.Play),
            Exhibit.Button("Stop", water.Stop),
            Exhibit.Button("Burst", () => water.EmitOnce(60)),
            Exhibit.Button("Anew", water.PlayEffectOnce));
    }

    static async Task<Exhibit> JamBowl()
    {
        var kitchen = new Diorama(2.4f, .6f);
        // JamHeight and the disc's radius of .62 go with the bowl at this size, so a change to one
        // affects the others.
        await kitchen.PlaceModel("foodBowl", size: 4);
        Color[] jams = [Color.Hex(0xE2574C), Color.Hex(0x9B6BC9), Color.Hex(0xF5B134)];
        // The diorama owns the mesh, which is made for this scene. The material is a static member
        // of JamWaterEffect, so it isn't passed to Own.
        var jam = new MeshRenderer
        {
            Mesh = kitchen.Own(Disc(.62f)),
            Material = JamWaterEffect.JamMaterial,
            CastsShadow = false,
            Object = { Position = new(0, JamHeight, 0) }
        };
        // The first and the third effect each get their own sparks, so a burst of one doesn't
        // depend on the other.
        Particles steam = CreateBurst(SteamLook()), thirdSparks = CreateBurst(SparksLook()), firstSparks = CreateBurst(SparksLook());
        var effect = kitchen.Add(new JamWaterEffect
        {
            jamRender = jam,
            jamColors = jams,
            cloudColors = [Color.White, Color.Hex(0xFFC9D6)],
            sparksColors = [Color.Hex(0xFFD964), Color.Hex(0xFF8A5C)],
            cloudEffect = steam,
            sparksEffect = thirdSparks,
            sparks1Effect = firstSparks,
            Children = [jam, steam, thirdSparks, firstSparks],
        });
        // The button's lambda captures this counter, so it survives between clicks. The clicks
        // pass 0, 1, 2 and then 0 again.
        int next = 0;
        return new("JamWaterEffect", "Changes the colour of a liquid, with bursts of steam and sparks.", kitchen,
            Exhibit.Button("Colour", () => effect.PulseJam(next++ % jams.Length)),
            Exhibit.Button("1st", effect.PulseFirstVFX),
            Exhibit.Button("2nd", effect.PulseSecondVFX),
            Exhibit.Button("3rd", effect.PulseThirdVFX));
    }

    /// <summary>Creates particles that appear above the bowl, but only when the effect asks for a burst.</summary>
    static Particles CreateBurst(ParticleLook look) =>
        new() { Emits = false, CastsShadow = false, Look = look, Object = { Position = new(0, JamHeight, 0) } };

    /// <summary>
    /// The puffs start at an opacity of .8 and fade to nothing by the end of their life, so they
    /// don't vanish abruptly.
    /// </summary>
    static ParticleLook SteamLook() => new()
    {
        Sprite = App.Assets.Get<Sprite>("fx-puff"),
        Life = (1.2f, 2),
        Speed = (.5f, 1.1f),
        Spread = 50,
        Size = (.2f, .5f),
        Area = new(.5f, 0, .5f),
        Colors = new Gradient((0, Color.White.Fade(.8f)), (1, Color.Clear))
    };

    static ParticleLook SparksLook() => new()
    {
        Sprite = App.Assets.Get<Sprite>("fx-sparkle"),
        Life = (.5f, 1),
        Speed = (1.5f, 3),
        Spread = 60,
        Size = (.08f, .2f),
        Gravity = new(0, -3, 0)
    };

    /// <summary>Creates a horizontal disc, in the shape of a polygon.</summary>
    static Mesh Disc(float radius)
    {
        // With 24 corners, the middle of each edge is less than 1% closer to the centre than the
        // corners are, so the disc looks round.
        const int Corners = 24;
        var mesh = new Mesh("Disc");
        mesh.SetPositions([.. Enumerable.Range(0, Corners).Select(i =>
            new Vector3(MathF.Sin(MathF.Tau * i / Corners), 0, MathF.Cos(MathF.Tau * i / Corners)) * radius)]);
        // The triangles form a fan around corner 0, from (0, 1, 2) to (0, 22, 23). That makes 22
        // triangles for 24 corners, without a point in the middle.
        mesh.SetTriangles([.. Enumerable.Range(1, Corners - 2).SelectMany(i => new[] { 0, i, i + 1 })]);
        // The normals depend on the positions and triangles, so this has to come after both.
        mesh.ComputeNormals();
        return mesh;
    }
}
