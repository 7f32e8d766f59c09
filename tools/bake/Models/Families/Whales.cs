namespace Corvane.Bake.Models;

/// <summary>Builds a whale of glass. It faces +z. A farm cell is 1.65 units wide.</summary>
static class Whales
{
    const int Blue = 0x5BB8DC;

    /// <summary>Builds the whale on a round pedestal that stands on y = 0.</summary>
    public static void GlassWhale(this Kit kit)
    {
        kit.Lathe([(1.6f, 0), (1.55f, .2f), (0, .2f)], 16, Palette.Stone);
        // The whale is turned, because from the front it looks like a ball with fins.
        using var _ = kit.At(0, .95f, 0, yaw: -48);
        kit.Whale();
    }

    /// <summary>Builds the whale without a pedestal. The middle of its body is at the current position.</summary>
    public static void Whale(this Kit kit)
    {
        Body(kit);
        kit.Limb(new(0, .1f, -.9f), new(0, .62f, -1.55f), .32f, .1f, Blue, 10);
        foreach (int side in Solids.Sides)
        {
            TailFin(side);
            Fin(side);
            Eye(side);
        }
        Fountain(kit);

        void TailFin(int side)
        {
            using (kit.At(side * .3f, .78f, -1.66f, yaw: side * 34, roll: side * 20)) kit.Ball(.36f, .07f, .17f, Blue, 2, smooth: true);
        }

        void Fin(int side)
        {
            using (kit.At(side * .78f, -.2f, .1f, roll: side * -35)) kit.Ball(.34f, .07f, .2f, 0x4BA4CA, 2, smooth: true);
        }

        void Eye(int side)
        {
            using (kit.At(side * .56f, .06f, .72f)) kit.Ball(.06f, .08f, .06f, Palette.Ink, 2);
        }
    }

    /// <summary>Builds the body. It is lighter towards the top, and its belly is almost white.</summary>
    static void Body(Kit kit)
    {
        kit.Ball(.75f, .68f, 1.1f, (at, facing) =>
        {
            float lightness = Math.Clamp(at.Y + .2f, 0, 1), belly = Math.Clamp(-facing.Y * 2.5f - .2f, 0, 1);
            return ((Paint)Blue).Mix(0xA9E4F2, lightness).Mix(0xEAF8FA, belly);
        }, 3, smooth: true);
    }

    /// <summary>Builds the water that the whale blows into the air.</summary>
    static void Fountain(Kit kit)
    {
        const int jets = 5;
        const float z = .3f;
        for (int i = 0; i < jets; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / jets);
            kit.Limb(new(0, .62f, z), new(cos * .3f, 1.25f, z + sin * .3f), .04f, .06f, 0xDDF7FA, 6);
        }
    }
}
