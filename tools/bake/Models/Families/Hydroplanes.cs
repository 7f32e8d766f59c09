namespace Corvane.Bake.Models;

/// <summary>Builds hydroplanes: biplanes that stand on two floats.</summary>
/// <remarks>The floats lie in the water, whose surface is at y = 0. The planes face +z. A farm cell is 1.65 units wide.</remarks>
static class Hydroplanes
{
    /// <summary>The heights of the lower and the upper wing, relative to the middle of the body.</summary>
    const float LowerWing = -.12f, UpperWing = .62f;

    /// <summary>The z position of both wings, and their size along z.</summary>
    const float WingZ = .32f, WingDepth = .74f;

    /// <summary>The movement of a flying plane: its propeller turns four times per second.</summary>
    public static IReadOnlyList<Movement> Flying { get; } = [new("fly", Seconds: .25f, (pose, time) => pose.Set("propeller", roll: time * 360))];

    /// <summary>Builds a hydroplane.</summary>
    /// <param name="paint">The colour of the body and the rudder.</param>
    /// <param name="wings">The colour of the wings, the horizontal fin, the nose and the lower half of the floats.</param>
    public static void Hydroplane(this Kit kit, Paint paint, Paint wings)
    {
        foreach (int side in Solids.Sides)
            Float(kit, side, wings);
        // Everything else is built around the middle of the body.
        using var _ = kit.At(0, 1, 0);
        Body(kit, paint, wings);
        Wings(kit, wings);
        Tail(kit, paint, wings);
        using (kit.Part("propeller", 0, 0, 1.4f)) Propeller(kit);
    }

    /// <summary>Builds a float and the two struts that connect it with the body.</summary>
    /// <param name="bottom">The colour of the float's lower half.</param>
    static void Float(Kit kit, int side, Paint bottom)
    {
        using (kit.At(side * .6f, .1f, .1f)) kit.Ball(.2f, .18f, 1.2f, (at, _) => at.Y > .02f ? Palette.White : bottom, 3, smooth: true);
        foreach (float z in (ReadOnlySpan<float>)[-.25f, .55f])
        {
            // Both ends of a strut are hidden, in the float and in the body.
            Vector3 inFloat = new(side * .58f, .2f, z), inBody = new(side * .22f, .75f, z);
            kit.Beam(inFloat, inBody, .06f, .06f, Palette.Iron);
        }
    }

    /// <summary>Builds the body with a white belly, and the glass above the seats.</summary>
    static void Body(Kit kit, Paint paint, Paint nosePaint)
    {
        kit.Ball(.42f, .42f, 1.35f, (at, facing) => at.Z > .8f ? nosePaint : facing.Y < -.3f ? Palette.White : paint, 3, smooth: true);
        using (kit.At(0, .3f, .22f)) kit.Ball(.28f, .28f, .42f, Palette.GlassLight, 2, smooth: true);
    }

    /// <summary>Builds both wings, the struts between them, and a white stripe near each end of the upper one.</summary>
    static void Wings(Kit kit, Paint paint)
    {
        const float thickness = .09f;
        foreach (float y in (ReadOnlySpan<float>)[LowerWing, UpperWing])
            using (kit.At(0, y, WingZ)) kit.Box(4.1f, thickness, WingDepth, paint, .04f);
        foreach (int side in Solids.Sides)
        {
            float strutX = side * 1.5f;
            foreach (float z in (ReadOnlySpan<float>)[.1f, .55f])
            {
                // Both ends of a strut are hidden in the wings.
                Vector3 inLowerWing = new(strutX, -.05f, z), inUpperWing = new(strutX, UpperWing + .02f, z);
                kit.Beam(inLowerWing, inUpperWing, .05f, .05f, Palette.White);
            }
            using (kit.At(0, UpperWing, WingZ))
            using (kit.At(side * 1.7f, thickness, 0))
                kit.Box(.3f, .01f, WingDepth, Palette.White, 0);
        }
    }

    /// <summary>Builds the horizontal fin and the upright rudder at the back.</summary>
    static void Tail(Kit kit, Paint rudderPaint, Paint finPaint)
    {
        using var _ = kit.At(0, .12f, -1.18f);
        kit.Box(1.5f, .07f, .45f, finPaint, .03f);
        kit.Box(.09f, .72f, .48f, rudderPaint, .03f);
    }

    /// <summary>Builds the white hub and its two blades.</summary>
    static void Propeller(Kit kit)
    {
        kit.Ball(.1f, .1f, .13f, Palette.White, 1, smooth: true);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .36f, 0, .04f, pitch: side * 16)) kit.Ball(.34f, .075f, .025f, Palette.WoodDark, 1, smooth: true);
    }
}
