/*
 * Shapes animals out of balls, limbs and lathed rings, and defines how they move. The builders
 * name their movable pieces with kit.Part and the movement lists pose them by the same names, so a
 * part must be renamed in both places. A scope opened with "using var" lasts until its method
 * ends, so the head that follows the torso is built inside it and moves along with it. The legs
 * are built outside the torso and need poses of their own. Movement functions get a time from 0 to
 * 1, but event times run from 0 to the movement's length.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds birds and bees.</summary>
static class Birds
{
    /// <summary>Builds a hen, a chick or a duck.</summary>
    /// <param name="feathers">The colour of the feathers.</param>
    /// <param name="comb">The colour of the comb, or null for a chick. Ducks have no comb, so they ignore it.</param>
    /// <param name="size">The size of the bird. 1 is a hen.</param>
    /// <param name="isDuck">Whether to build a duck.</param>
    public static void Bird(this Kit kit, Paint feathers, Paint? comb, float size = 1, bool isDuck = false)
    {
        using var _ = kit.At(0, 0, 0, scale: size);
        // The legs come before the torso scope opens, so the body can rise or tilt while the feet
        // stay on the ground.
        Legs(kit);
        using var torso = kit.Part("torso", 0, .28f, 0);
        // The shade depends on the direction of the surface: 1.02 where it faces straight up, .9
        // where it faces straight down.
        using (kit.At(0, .22f, 0)) kit.Ball(.34f, .33f, .44f, (_, facing) => feathers * (.96f + .06f * facing.Y), 3, smooth: true);
        foreach (int side in Solids.Sides)
            using (kit.Part(side > 0 ? "wingLeft" : "wingRight", side * .29f, .34f, .06f))
            using (kit.At(side * .03f, -.1f, -.08f, 0, 18)) kit.Ball(.07f, .17f, .26f, feathers * .93f, 2, smooth: true);
        // Three feathers fan out 16 degrees apart, each slightly lighter than the last. A missing
        // comb also marks a chick here, which gets the same short tail as a duck.
        using (kit.Part("tail", 0, .34f, -.36f))
            for (int i = -1; i <= 1; i++)
                using (kit.At(i * .08f, .1f, -.08f, i * 16, -32))
                    kit.Ball(.07f, isDuck || comb == null ? .09f : .2f, .08f, feathers * (.9f + i * .03f), 1, smooth: true);

        using var kept = kit.Always();
        using var head = kit.Part("head", 0, .46f, .24f);
        // The head turns around the neck, .2 below its middle, so a pitch swings it forwards and
        // down instead of spinning it in place.
        using var middle = kit.At(0, .2f, .06f);
        // A duck's head has a fixed colour, so the feathers parameter only affects its body, wings
        // and tail.
        kit.Ball(.2f, .23f, .2f, isDuck ? 0x3E8E5A : feathers, 2, smooth: true);
        if (isDuck)
        {
            using (kit.At(0, -.03f, .22f)) kit.Ball(.11f, .04f, .13f, Palette.Wheat, 1, smooth: true);
            using (kit.At(0, -.17f, 0)) kit.Lathe([(.16f, -.03f), (.18f, 0), (.16f, .03f)], 10, Palette.White, 50);
        }
        else
        {
            using (kit.At(0, 0, .22f)) kit.Ball(.06f, .05f, .11f, Palette.Orange, 1, smooth: true);
            if (comb is { } red)
                Comb(kit, red);
        }
        Animals.Eyes(kit, .135f, .04f, .125f, .036f);
    }

    /// <summary>
    /// Builds both legs, each turning at the hip, .28 above the ground. The foot's middle is .26
    /// lower, which puts its sole at about y = 0. Call it before opening the torso.
    /// </summary>
    static void Legs(Kit kit)
    {
        foreach (int side in Solids.Sides)
            using (kit.Always())
            using (kit.Part(side > 0 ? "legLeft" : "legRight", side * .12f, .28f, 0))
            {
                kit.Limb(default, new(0, -.22f, 0), .03f, .025f, Palette.Orange, 5);
                using (kit.At(0, -.26f, .05f)) kit.Ball(.07f, .025f, .1f, Palette.Orange, 1, smooth: true);
            }
    }

    /// <summary>
    /// Expects the middle of the head as the current position. One ball hangs below the beak, and
    /// three stand in a row along z, the middle one .03 higher.
    /// </summary>
    static void Comb(Kit kit, Paint red)
    {
        using (kit.At(0, -.12f, .17f)) kit.Ball(.04f, .07f, .04f, red, 1, smooth: true);
        for (int i = -1; i <= 1; i++)
            using (kit.At(0, .22f - MathF.Abs(i) * .03f, i * .08f)) kit.Ball(.04f, .075f, .055f, red, 1, smooth: true);
    }

    public static void Bee(this Kit kit)
    {
        using var torso = kit.Part("torso", 0, .3f, 0);
        // The sine makes bands across the body, each π / 34, or about .09, long. The one around
        // the middle runs from z = -.03 to .06 and is light.
        kit.Ball(.17f, .16f, .23f, (at, _) => MathF.Sin(at.Z * 34 + 1) > 0 ? Palette.Wheat : 0x5A4038, 3, smooth: true);
        using (kit.Part("head", 0, .02f, .2f))
        {
            kit.Ball(.14f, .13f, .12f, Palette.Wheat, 2, smooth: true);
            foreach (int side in Solids.Sides)
            {
                kit.Limb(new(side * .05f, .1f, .05f), new(side * .1f, .22f, .1f), .012f, .01f, Palette.Ink, 4);
                using (kit.At(side * .1f, .23f, .1f)) kit.Ball(.022f, .022f, .022f, Palette.Ink, 0);
                using (kit.At(side * .095f, -.035f, .072f, side * 40)) kit.Ball(.028f, .02f, .012f, 0xF08A6A, 1, smooth: true);
            }
            Animals.Eyes(kit, .062f, .015f, .098f, .034f);
        }
        // Each wing's ball lies .15 outside its hinge, so a roll flaps the wing from its inner
        // end.
        foreach (int side in Solids.Sides)
            using (kit.Part(side > 0 ? "wingLeft" : "wingRight", side * .06f, .13f, 0))
            using (kit.At(side * .15f, .06f, -.03f, 0, 0, side * 24)) kit.Ball(.17f, .02f, .1f, 0xDDF3FA, 2, smooth: true);
    }

    /// <summary>Builds a flying gull with spread wings.</summary>
    public static void Gull(this Kit kit)
    {
        using var torso = kit.Part("torso", 0, .3f, 0);
        // Surfaces within about 57 degrees of straight up get the greyer colour, because the
        // cosine of that angle is .55.
        kit.Ball(.2f, .19f, .42f, (_, facing) => facing.Y > .55f ? 0xDDE6EC : Palette.White, 3, smooth: true);
        using (kit.At(0, .03f, -.46f, 0, 8)) kit.Ball(.16f, .04f, .2f, Palette.White, 1, smooth: true);
        using (kit.Part("head", 0, .12f, .36f)) GullHead(kit);
        foreach (int side in Solids.Sides)
            using (kit.Part(side > 0 ? "wingLeft" : "wingRight", side * .12f, .08f, .06f))
            {
                using (kit.At(side * .34f, .1f, 0, 0, 0, side * 24)) kit.Ball(.4f, .05f, .2f, 0xB9C7D3, 2, smooth: true);
                // Multiplying by side mirrors the test, so the dark tip is at the outer end of
                // both wings. It covers the last .2 of a half-length of .36.
                using (kit.At(side * .86f, .2f, -.08f, side * 14, 0, side * -8))
                    kit.Ball(.36f, .045f, .15f, (at, _) => at.X * side > .16f ? 0x4A4A58 : 0xB9C7D3, 3, smooth: true);
            }
    }

    /// <summary>Builds a standing gull with folded wings.</summary>
    public static void PerchedGull(this Kit kit)
    {
        Legs(kit);
        using var torso = kit.Part("torso", 0, .28f, 0);
        using (kit.At(0, .16f, -.02f, 0, -14)) kit.Ball(.23f, .22f, .42f, Palette.White, 3, smooth: true);
        using (kit.Part("tail", 0, .1f, -.36f))
        using (kit.At(0, 0, -.08f, 0, -4)) kit.Ball(.11f, .035f, .2f, Palette.White, 1, smooth: true);
        foreach (int side in Solids.Sides)
            using (kit.Part(side > 0 ? "wingLeft" : "wingRight", side * .17f, .28f, .1f))
            using (kit.At(side * .04f, -.08f, -.2f, side * -7, -4)) kit.Ball(.06f, .15f, .4f, (at, _) => at.Z < -.22f ? 0x4A4A58 : 0xB9C7D3, 3, smooth: true);
        using var kept = kit.Always();
        // The neck belongs to the torso and not to the head, so it stays still when the head
        // turns.
        using (kit.At(0, .32f, .27f, 0, 28)) kit.Ball(.13f, .2f, .13f, Palette.White, 2, smooth: true);
        using (kit.Part("head", 0, .48f, .33f)) GullHead(kit);
    }

    static void GullHead(Kit kit)
    {
        kit.Ball(.18f, .18f, .18f, Palette.White, 2, smooth: true);
        using (kit.At(0, -.04f, .2f)) kit.Ball(.055f, .05f, .14f, Palette.Orange, 1, smooth: true);
        Animals.Eyes(kit, .11f, .04f, .12f, .04f);
    }

    /// <summary>Builds a duck for a pond. It has no movements.</summary>
    public static void SwimmingDuck(Kit kit)
    {
        // The body reaches from y = -.13 to .37, so its lowest part lies below the water when the
        // surface is at y = 0.
        using (kit.At(0, .12f, 0)) kit.Ball(.34f, .25f, .46f, Palette.White, 2, smooth: true);
        using (kit.At(0, .52f, .3f))
        {
            kit.Ball(.2f, .21f, .2f, Palette.White, 2, smooth: true);
            using (kit.At(0, -.03f, .22f)) kit.Ball(.1f, .04f, .12f, Palette.Orange, 1, smooth: true);
            Animals.Eyes(kit, .13f, .05f, .13f, .035f);
        }
        using (kit.At(0, .3f, -.42f, 0, -35)) kit.Ball(.12f, .06f, .16f, Palette.White);
    }

    public static IReadOnlyList<Movement> Feathered { get; } =
    [
        new("idle", 2.4f, (pose, time) =>
        {
            // With this wave the rounded head angle only takes the values -26, 0 and 26 degrees.
            // It leaves 0 when the wave passes about .36 in either direction.
            float slow = MathF.Sin(time * MathF.Tau);
            Perch(pose);
            // Birds turn their heads in jerks, so the angle is rounded.
            pose.Set("head", yaw: MathF.Round(slow * 1.4f) * 26, up: MathF.Max(0, slow) * .02f);
            pose.Set("tail", pitch: slow * 5);
        }) { Events = [(2.4f, "EndMain")] },
        new("walk", .6f, (pose, time) =>
        {
            // The legs swing furthest at times .25 and .75. In a movement of length .6 that is .15
            // and .45, where the step events are, so change them together.
            float swing = MathF.Sin(time * MathF.Tau);
            Perch(pose);
            pose.Set("legLeft", pitch: -swing * 36);
            pose.Set("legRight", pitch: swing * 36);
            pose.Set("torso", roll: swing * 5);
            pose.Set("head", forward: MathF.Cos(time * MathF.Tau * 2) * .05f);
        }) { Events = [(.15f, "step"), (.45f, "step")] },
        new("eat", 1.2f, (pose, time) =>
        {
            // Cutting off the negative half of the wave leaves a pause after each of the two
            // pecks. They are deepest at times .125 and .625, which match the peck events at .15
            // and .75.
            float peck = MathF.Max(0, MathF.Sin(time * MathF.Tau * 2));
            Perch(pose);
            pose.Set("torso", pitch: 10 + peck * 22);
            pose.Set("head", pitch: peck * 42);
        }) { Events = [(.15f, "peck"), (.75f, "peck"), (1.2f, "EndVariation")] },
        new("flap", .5f, (pose, time) =>
        {
            float flap = MathF.Sin(time * MathF.Tau);
            Perch(pose);
            // Adding 1 keeps the lift between 0 and .12, so the body never sinks below its resting
            // height.
            pose.Set("torso", up: (flap + 1) * .06f);
            pose.Set("wingLeft", roll: 40 + flap * 40);
            pose.Set("wingRight", roll: -40 - flap * 40);
        }) { Events = [(.5f, "EndVariation")] },
        new("jump", 3, (pose, time) =>
        {
            var (lift, press) = Animals.Hop(time * 3);
            // The wings beat between 0 and 60 degrees, scaled by the lift, so they are folded
            // whenever the bird is on the ground.
            float flap = lift * (30 + MathF.Sin(time * 3 * 40) * 30);
            Perch(pose);
            // The legs get the same lift as the torso because they are not inside it. Without this
            // they would stay behind on the ground.
            foreach (string leg in (string[])["legLeft", "legRight"]) pose.Set(leg, up: lift * .25f, pitch: lift * 25);
            pose.Set("torso", up: lift * .25f - press * .03f, stretch: 1 - press * .08f);
            pose.Set("wingLeft", roll: flap);
            pose.Set("wingRight", roll: -flap);
            pose.Set("head", yaw: MathF.Round(MathF.Sin(time * MathF.Tau) * 1.4f) * 20);
        }),
    ];

    /// <summary>
    /// Gives all seven parts a resting pose. Movements call it first and then pose the parts they
    /// move, so the others are not left without a pose.
    /// </summary>
    static void Perch(Pose pose)
    {
        foreach (string part in (string[])["legLeft", "legRight", "torso", "head", "tail", "wingLeft", "wingRight"]) pose.Set(part);
    }

    public static IReadOnlyList<Movement> Buzzing { get; } =
    [
        new("idle", 1, (pose, time) =>
        {
            // The height and the tilt are a quarter of a cycle apart, so the bee is level at its
            // highest and lowest points.
            pose.Set("torso", up: MathF.Sin(time * MathF.Tau) * .06f, pitch: MathF.Cos(time * MathF.Tau) * 6);
            pose.Set("head");
            // Five whole beats fit into one cycle, so the wings end where they began and the loop
            // has no jump.
            pose.Set("wingLeft", roll: MathF.Sin(time * MathF.Tau * 5) * 34);
            pose.Set("wingRight", roll: -MathF.Sin(time * MathF.Tau * 5) * 34);
        }),
    ];
}
