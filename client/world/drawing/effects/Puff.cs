namespace Corvane.World;

/// <summary>Short bursts of particles: dust, straw, confetti.</summary>
public static class Puff
{
    static readonly Color DustColor = Color.Hex(0xFFFAF0), StrawColor = Color.Hex(0xF2BE3C);

    static readonly ParticleLook DustLook = new()
    {
        Life = (.45f, .9f),
        Speed = (.25f, .95f),
        Spread = 80,
        Size = (.45f, .9f),
        Gravity = new(0, .25f, 0),
        Colors = new Gradient((0, DustColor), (.45f, DustColor.Fade(.85f)), (1, DustColor.Fade(0))),
        SizeOverLife = new((0, .35f), (.25f, .9f), (1, 1.25f)),
    };

    static readonly ParticleLook StrawLook = new()
    {
        Life = (.5f, .9f),
        Speed = (1.4f, 3),
        Spread = 50,
        Size = (.14f, .26f),
        Gravity = new(0, -6.5f, 0),
        Colors = new Gradient((0, StrawColor), (.7f, StrawColor), (1, StrawColor.Fade(0))),
    };

    static readonly ParticleLook ConfettiLook = new()
    {
        Life = (1.3f, 2.2f),
        Speed = (1.4f, 3.6f),
        Spread = 55,
        Size = (.2f, .34f),
        Gravity = new(0, -2.8f, 0),
    };

    /// <summary>Shows a burst of dust in a box, for example when something falls to the ground. A scale of 1 suits the dust of a wheel.</summary>
    public static void Dust(SceneObject among, Vector3 position, Vector3 size, int count, float scale = 1) =>
        Show(
            "fx-puff",
            DustLook with { Size = (DustLook.Size.From * scale, DustLook.Size.To * scale), Speed = (DustLook.Speed.From * scale, DustLook.Speed.To * scale) },
            among, position, size, count).Forget();

    /// <summary>Hides an object in a cloud of dust. Completes when the object can be removed or replaced unseen.</summary>
    /// <remarks>The parent of the dust must not be destroyed together with the object.</remarks>
    public static async Task Cover(SceneObject among, EntityView thing)
    {
        const float UntilHidden = .2f;
        var bounds = thing.Bounds.Transform(thing.Object.LocalToWorld);
        float width = MathF.Max(bounds.Size.X, bounds.Size.Z);
        Dust(among, bounds.Center + FieldSpace.Near * (width * .2f), bounds.Size, 60, scale: width * .9f);
        await UntilHidden;
    }

    public static void Straw(SceneObject among, Vector3 position, Vector3 size, int count) => Show("fx-leaf", StrawLook, among, position, size, count).Forget();

    public static void Confetti(SceneObject among, Vector3 position, Vector3 size, int count, Color color) =>
        Show("fx-confetti", ConfettiLook with { Colors = new Gradient((0, color), (.8f, color), (1, color.Fade(0))) }, among, position, size, count).Forget();

    static async Task Show(string sprite, ParticleLook look, SceneObject among, Vector3 position, Vector3 size, int count)
    {
        var particles = new Particles
        {
            Emits = false,
            CastsShadow = false,
            IgnoresGroup = true,
            Look = look with { Sprite = App.Assets.Get<Sprite>(sprite), Area = size }
        };
        among.AddChild(particles);
        particles.Object.WorldPosition = position;
        particles.Emit(count);
        await look.Life.To;
        particles.DestroyObject();
    }
}
