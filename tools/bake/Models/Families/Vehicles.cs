/*
 * Assembles low-poly models out of primitives that are added to the Kit passed in, and defines the
 * movements that animate them. Builders open nested frames with `kit.At` and named parts with
 * `kit.Part`. Coordinates count from the innermost open frame, and disposing it returns to the one
 * around it. Small helpers supply wheels, lights, seats and sails, while loads and badges come in
 * as callbacks. The movement lists further down find parts by name, so a part and the movement
 * that turns it must use the same string.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds vehicles, boats and planes. They face +z, and their wheels and propellers are parts that can turn.</summary>
static class Vehicles
{
    /// <summary>
    /// The order matters: OnFourWheels takes side and axle from the index, with left at even
    /// indices and the front pair first. Driving turns the same names.
    /// </summary>
    static readonly string[] Wheels = ["wheelFrontLeft", "wheelFrontRight", "wheelBackLeft", "wheelBackRight"];

    static void OnFourWheels(Kit kit, float radius, float halfWidth, float front, float back)
    {
        // Index 0 gives +halfWidth and front, 1 gives -halfWidth and front, 2 and 3 repeat this at
        // the back. Left is therefore +x. The part's origin lies one radius above the ground, so
        // the wheel turns about its hub and touches y = 0.
        for (int i = 0; i < 4; i++)
            using (kit.Part(Wheels[i], i % 2 == 0 ? halfWidth : -halfWidth, radius, i < 2 ? front : back)) kit.Wheel(radius, .16f, Palette.White);
    }

    /// <summary>
    /// `front` and `back` are the z positions of the vehicle's end faces, and y counts from the
    /// caller's frame. Callers therefore close their raised body frame first.
    /// </summary>
    static void Lights(Kit kit, float halfWidth, float y, float front, float back)
    {
        foreach (int side in Solids.Sides)
        {
            // A lathe profile lists radius and height, and its axis is y. The pitch of 90 degrees
            // lays that axis along +z, so the end with radius 0 closes the lamp at the front.
            using (kit.At(side * halfWidth, y, front, 0, 90)) kit.Lathe([(.1f, 0), (.1f, .04f), (0, .06f)], 8, 0xFFF3B8);
            using (kit.At(side * halfWidth, y, back)) kit.Box(.14f, .1f, .04f, Palette.Red, .01f);
        }
    }

    public static void Car(this Kit kit, Paint paint)
    {
        OnFourWheels(kit, .24f, .5f, .62f, -.6f);
        // Heights inside this block count from .2 above the ground. Boxes stand on their base, so
        // the cabin at .44 starts slightly inside the body, which is .46 high.
        using (kit.At(0, .2f, 0))
        {
            kit.Box(1.06f, .46f, 2, paint, .12f);
            using (kit.At(0, .44f, -.16f))
            {
                kit.Box(.94f, .42f, 1.16f, Palette.GlassLight, .06f, .14f);
                // The four corner posts lean inwards as they rise, from x = .46 to .4 and from z =
                // .57 to .5, to follow the narrowing glass box. Resizing the glass means moving
                // both ends of the posts.
                foreach (int x in Solids.Sides)
                    foreach (int z in Solids.Sides) kit.Beam(new(x * .46f, 0, z * .57f), new(x * .4f, .42f, z * .5f), .07f, .07f, paint);
                using (kit.At(0, .4f, 0)) kit.Box(.86f, .08f, 1.04f, paint, .03f);
                foreach (int bar in Solids.Sides) kit.Beam(new(-.4f, .54f, bar * .3f), new(.4f, .54f, bar * .3f), .05f, .05f, Palette.Iron);
                // The load rests on the two roof bars, whose centres are at .54 and whose upper
                // faces are near .565. Its base at .56 leaves no gap.
                using (kit.At(.06f, .56f, -.02f)) kit.Box(.42f, .2f, .6f, 0xA9693A, .03f);
            }
            using (kit.At(0, .04f, 1)) kit.Box(1, .1f, .08f, Palette.White, .02f);
        }
        Lights(kit, .36f, .46f, 1, -1);
    }

    /// <summary>Builds a delivery van.</summary>
    /// <param name="paint">The colour of the van.</param>
    /// <param name="stripe">The colour of the stripe around it.</param>
    /// <param name="badge">Builds the badge on each side.</param>
    public static void Van(this Kit kit, Paint paint, Paint stripe, Action<Kit> badge)
    {
        // The ends used for the lights follow from the boxes below: the bonnet reaches .88 + .72 /
        // 2 = 1.24, and the cargo body ends at -.28 - 1.75 / 2, about -1.16.
        OnFourWheels(kit, .26f, .54f, .78f, -.72f);
        using (kit.At(0, .22f, -.28f)) kit.Box(1.16f, 1.12f, 1.75f, paint, .1f);
        using (kit.At(0, .22f, .88f)) kit.Box(1.1f, .62f, .72f, paint, .12f);
        using (kit.At(0, .8f, .74f)) kit.Box(1, .42f, .46f, Palette.GlassLight, .06f, .1f);
        // The stripe is a complete box, .03 wider and longer than the body. It stands out by .015
        // all round, which keeps its faces from coinciding with those of the body.
        using (kit.At(0, .46f, -.28f)) kit.Box(1.19f, .12f, 1.78f, stripe, .02f);
        // The callback runs twice, once per side. The yaw of 90 or -90 degrees turns its +z
        // outwards, so a badge is modelled as seen from +z. At x = .6 it lies just outside the
        // stripe, which ends at .595.
        foreach (int side in Solids.Sides)
            using (kit.At(side * .6f, .92f, -.3f, side * 90)) badge(kit);
        Lights(kit, .38f, .5f, 1.24f, -1.16f);
    }

    /// <summary>
    /// Flat ellipsoids are layered towards +z, the direction Van turns outwards. Muzzle and eyes
    /// have their centres at .02 and .025, so they rise out of the face, which is only .03 deep.
    /// </summary>
    public static void CowBadge(Kit kit)
    {
        kit.Ball(.24f, .22f, .03f, Palette.White, 2, smooth: true);
        using (kit.At(0, -.08f, .02f)) kit.Ball(.15f, .09f, .03f, Palette.Pink, 2, smooth: true);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .09f, .05f, .025f)) kit.Ball(.03f, .04f, .015f, Palette.Ink, 1);
            using (kit.At(side * .24f, .1f, 0, 0, 0, side * -20)) kit.Ball(.1f, .05f, .02f, 0x5A4038, 1);
        }
    }

    public static void Bus(this Kit kit)
    {
        Paint paint = 0xF28A2E;
        OnFourWheels(kit, .28f, .6f, 1.05f, -1.05f);
        using (kit.At(0, .24f, 0))
        {
            kit.Box(1.34f, .72f, 3.3f, paint, .16f);
            using (kit.At(0, .68f, 0)) kit.Box(1.24f, .52f, 3.12f, Palette.GlassLight, .1f, .04f);
            // Six window posts per side stand at z = -1.5, -.9, -.3, .3, .9 and 1.5. The `<=` is
            // needed for the last one.
            for (int i = 0; i <= 5; i++)
                foreach (int side in Solids.Sides)
                    using (kit.At(side * .6f, .68f, -1.5f + i * .6f)) kit.Box(.08f, .52f, .12f, paint, .02f);
            using (kit.At(0, 1.16f, 0)) kit.Box(1.3f, .2f, 3.2f, Palette.White, .09f);
            using (kit.At(0, .3f, 0)) kit.Box(1.37f, .1f, 3.33f, Palette.White, .02f);
            // The roof ends at 1.16 + .2 = 1.36 in this frame. The lamp's lowest ring is at 1.4 -
            // .06 = 1.34, so it is sunk slightly into the roof.
            using (kit.At(0, 1.4f, 1)) Lamp(kit);
        }
        Lights(kit, .46f, .56f, 1.65f, -1.65f);
    }

    static void Lamp(Kit kit)
    {
        // The body ends at y = .24, where the cap starts. The cap's radius of .25 against .18
        // makes it overhang.
        kit.Lathe([(.14f, -.06f), (.2f, .02f), (.18f, .24f)], 8, 0xFFE28A);
        using (kit.At(0, .24f, 0)) kit.Lathe([(.25f, 0), (.1f, .13f), (0, .17f)], 8, Palette.BarnRed);
    }

    public static void SortingTruck(this Kit kit)
    {
        OnFourWheels(kit, .28f, .56f, 1, -.7f);
        using (kit.At(0, .3f, -.35f)) kit.Box(1.2f, 1.15f, 1.8f, 0x4F9E58, .08f, .04f);
        // Three ribs at z = -.95, -.35 and .25 go right round the container. They are .05 wider
        // than it, so they show on both sides.
        for (int i = 0; i < 3; i++)
            using (kit.At(0, .34f, -.95f + i * .6f)) kit.Box(1.25f, 1.1f, .1f, 0x3F8548, .02f, .04f);
        using (kit.At(0, .3f, .98f))
        {
            kit.Box(1.12f, .95f, .8f, Palette.Wheat, .1f);
            using (kit.At(0, .46f, .39f)) kit.Box(.9f, .36f, .05f, Palette.Glass, .02f);
        }
        Lights(kit, .38f, .5f, 1.4f, -1.27f);
    }

    /// <summary>
    /// The two-wheeled counterpart of OnFourWheels, with both wheels at x = 0. The names must match
    /// those in Cycling.
    /// </summary>
    static void OnTwoWheels(Kit kit, float radius, float thickness, float front, float back)
    {
        foreach (var (name, z) in (ReadOnlySpan<(string, float)>)[("wheelFront", front), ("wheelBack", back)])
            using (kit.Part(name, 0, radius, z)) kit.Wheel(radius, thickness, Palette.White);
    }

    /// <summary>Adds an empty part for the rider. A person attached to it who plays the movement "ride" sits in the right position.</summary>
    static void Seat(Kit kit, float height, float z)
    {
        // The height passed in is that of the saddle, while the part marks the rider's origin, .43
        // below the hips. For the scooter this gives .63 - .43 = .2.
        const float hips = .43f;
        using var _ = kit.Part("seat", 0, height - hips, z);
    }

    public static void Scooter(this Kit kit, Paint paint)
    {
        // The height .63 is the top of the saddle box below, .53 + .1. Change the two together.
        Seat(kit, .63f, -.3f);
        OnTwoWheels(kit, .22f, .12f, .62f, -.5f);
        using (kit.At(0, .3f, -.42f)) kit.Ball(.24f, .24f, .42f, paint, 3, smooth: true);
        using (kit.At(0, .22f, .12f)) kit.Box(.34f, .08f, .62f, paint, .03f);
        // The shield's pitch of -14 degrees tips its top backwards. The steering column has nearly
        // the same slope, .14 back over a rise of .58.
        using (kit.At(0, .24f, .44f, 0, -14)) kit.Box(.44f, .62f, .1f, paint, .05f, .2f);
        using (kit.At(0, .53f, -.36f)) kit.Box(.28f, .1f, .52f, 0x7A4A28, .04f);
        kit.Limb(new(0, .4f, .5f), new(0, .98f, .36f), .04f, .035f, Palette.White, 6);
        kit.Limb(new(-.3f, .96f, .32f), new(.3f, .96f, .32f), .03f, .03f, Palette.Ink, 6);
        using (kit.At(0, .88f, .44f, 0, 90)) kit.Lathe([(.09f, 0), (.1f, .06f), (0, .08f)], 10, 0xFFF3B8);
        // The scooter carries its load on this rack.
        using (kit.Part("rack", 0, .56f, -.82f))
            for (int i = -2; i <= 2; i++)
            {
                // Five bars run lengthwise at x = -.14 to .14. The even values of i, -2, 0 and 2,
                // also add crossbars at z = -.16, 0 and .16.
                kit.Limb(new(i * .07f, .015f, -.17f), new(i * .07f, .015f, .17f), .014f, .014f, Palette.White, 5);
                if (i % 2 == 0)
                    kit.Limb(new(-.16f, .01f, i * .08f), new(.16f, .01f, i * .08f), .014f, .014f, Palette.White, 5);
            }
    }

    /// <summary>Builds the balloons above an order that is being delivered, which make it easy to notice.</summary>
    public static void Balloons(Kit kit)
    {
        // The three strings start from one point at y = .3. No part is opened here, yet Swaying
        // turns a part named "balloons", so the geometry has to be built inside such a part to
        // move.
        foreach (var (x, z, height, paint) in (ReadOnlySpan<(float, float, float, Paint)>)[
            (-.2f, .05f, 1.05f, Palette.Red),
            (.2f, 0, 1.2f, Palette.Wheat),
            (0, -.16f, 1.42f, Palette.Blue)
        ])
        {
            kit.Limb(new(0, .3f, 0), new(x, height, z), .012f, .012f, Palette.White, 4);
            // The centre is .18 above the end of the string and the vertical radius is .21, so the
            // string ends .03 inside the balloon.
            using (kit.At(x, height + .18f, z)) kit.Ball(.17f, .21f, .17f, paint, 2, smooth: true);
        }
    }

    /// <summary>Builds a bicycle.</summary>
    /// <param name="paint">The colour of the frame.</param>
    /// <param name="load">Builds the load in front of the handlebar.</param>
    public static void Bicycle(this Kit kit, Paint paint, Action<Kit> load)
    {
        OnTwoWheels(kit, .3f, .05f, .55f, -.48f);
        Seat(kit, .78f, -.18f);
        // `front` and `back` are the hubs: their height equals the wheel radius .3, and their z
        // values repeat those given to OnTwoWheels. Moving a wheel means changing both places.
        Vector3 front = new(0, .3f, .55f), back = new(0, .3f, -.48f), pedals = new(0, .28f, .02f), seat = new(0, .72f, -.16f), bar = new(0, .84f, .4f);
        foreach (var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)[(front, bar), (back, pedals), (back, seat), (pedals, seat), (pedals, bar), (seat, bar)])
            kit.Limb(from, to, .028f, .028f, paint, 6);
        using (kit.At(0, .74f, -.18f)) kit.Ball(.1f, .045f, .16f, 0x7A4A28, 2, smooth: true);
        kit.Limb(new(-.24f, .9f, .32f), new(.24f, .9f, .32f), .025f, .025f, Palette.Ink, 6);
        using (kit.At(.14f, .94f, .33f)) kit.Ball(.04f, .03f, .04f, Palette.Wheat);
        // The load is built with its origin at this point. Basket rises from it, whereas CargoBox
        // reaches .2 below it.
        using (kit.At(0, .62f, .7f)) load(kit);
    }

    public static void Basket(Kit kit)
    {
        // The profile goes up the outside to the rim and then back to the axis at y = .2, which
        // closes the top just below the rim. Ring 2 is that last stretch and gets the darker
        // colour.
        kit.Lathe([(.13f, 0), (.18f, .2f), (.19f, .22f), (0, .2f)], 10, ring => ring == 2 ? 0x8A5630 : Palette.WoodLight);
        using (kit.At(0, .2f, 0, scale: .6f)) kit.Flowers(4, .16f);
    }

    public static void CargoBox(Kit kit)
    {
        using (kit.At(0, -.2f, .14f)) kit.Box(.5f, .34f, .56f, Palette.WoodLight, .03f);
        for (int i = 0; i < 3; i++)
            using (kit.At(-.14f + i * .14f, .16f, .14f, 0, 70)) kit.Limb(new(0, -.18f, 0), new(0, .18f, 0), .05f, .05f, Palette.WheatDark, 6);
    }

    public static void Rowboat(this Kit kit, Paint paint)
    {
        // This frame stays open until the method returns, so the complete boat sits .05 lower.
        // LanternBoat's pole is added after that and is not lowered.
        using var afloat = kit.At(0, -.05f, 0);
        kit.Surface((u, v) => Hull(u, v, 1), 9, 12, (at, _) => at.Y > .3f ? Palette.WheatLight : paint, new(0, 1.5f, 0), twoSided: true);
        // These boards are above the surface of the water, which would otherwise be visible inside the boat.
        kit.Surface((u, v) => Hull(u, v, .77f) with { Y = .17f }, 9, 1, (_, _) => Palette.Wood, new(0, -5, 0));
        foreach (float z in (ReadOnlySpan<float>)[-.45f, .4f])
            using (kit.At(0, .22f, z)) kit.Box(.84f, .06f, .24f, Palette.WoodLight, .02f);
        foreach (int side in Solids.Sides)
        {
            // The oar runs .57 outwards and .68 backwards, which is an angle of about 40 degrees.
            // The blade's yaw uses that angle to stay in line with it.
            kit.Limb(new(side * .35f, .5f, .1f), new(side * .92f, .11f, -.58f), .03f, .03f, Palette.Wood, 6);
            using (kit.At(side * .92f, .11f, -.58f, side * -40)) kit.Box(.1f, .04f, .34f, Palette.Wood, .01f);
        }

        static Vector3 Hull(float u, float v, float share)
        {
            // `across` runs from -share to share. The sine narrows the boat towards its ends, and
            // the offset .04 keeps a small width there. The boards use share .77, where the hull's
            // height is .02 + .42 * .77^4, about .17. That is the height they are given, so their
            // edges meet the hull.
            float across = (v - .5f) * 2 * share, width = .62f * MathF.Sin(MathF.PI * (u * .92f + .04f));
            // The boat has a flat bottom and steep sides, which are visible from above.
            return new(across * width, .02f + .42f * MathF.Pow(across, 4), (u - .5f) * 2.6f);
        }
    }

    /// <summary>Builds a rowing boat with a lantern, which scenarios can light.</summary>
    public static void LanternBoat(this Kit kit)
    {
        kit.Rowboat(Palette.Red);
        kit.Limb(new(0, .1f, 0), new(0, .68f, 0), .045f, .045f, Palette.Wood, 6);
        using (kit.At(0, .66f, 0, scale: .5f)) kit.LanternHead();
    }

    /// <summary>Builds a trading ship. The lower part of its hull is below y = 0, in the water.</summary>
    public static void Ship(this Kit kit, Paint hull, Paint stripes, Paint flag)
    {
        // The deck built here is at y = .55. Cabin and cargo stand at that height and the mast
        // starts just below it, so these values must follow the `deck` constant in Hull.
        Hull(kit, hull);
        using (kit.At(0, .55f, -1.15f)) Cabin(kit);
        kit.Limb(new(0, .5f, .25f), new(0, 3.45f, .25f), .075f, .05f, Palette.Wood);
        kit.Limb(new(0, 1.25f, 1.5f), new(0, 1.75f, 2.55f), .055f, .035f, Palette.Wood, 7);
        Sail(kit, 1.2f, 2.35f, 1.05f, .85f, stripes);
        Sail(kit, 2.5f, 3.15f, .72f, .55f, stripes);
        // The triangular sail at the bow hangs on a rope, in front of the other sails.
        var bow = new Vector3(0, 1.72f, 2.5f);
        kit.Limb(bow, new(0, 3.3f, .25f), .015f, .015f, Palette.WoodDark, 4);
        // Interpolating towards a single peak turns the square (u, v) into a triangle. The peak
        // (2.86 high at z = .88) lies on the rope. The sideways bulge of up to .22 is zero along
        // the borders, so the front edge stays on the rope.
        kit.Surface((u, v) =>
        {
            var point = Vector3.Lerp(Vector3.Lerp(bow, new(0, 1.35f, .95f), u), new(0, 2.86f, .88f), v);
            return point + new Vector3(.22f * MathF.Sin(u * MathF.PI) * MathF.Sin(v * MathF.PI), 0, 0);
        }, 6, 6, (_, _) => Palette.Cream, new(-5, 1.5f, 1), 60, twoSided: true);
        // The flag streams from the mast towards the stern. Its height shrinks from .3 at u = 0 to
        // .06 at u = 1, and the wave starts at 0 so that it stays attached.
        kit.Surface((u, v) => new(.07f * MathF.Sin(u * 5), 3.45f + .3f * v - .12f * u * (v - .5f) * 2, .22f - .62f * u), 6, 1,
            (_, _) => flag, new(-5, 3, 0), twoSided: true);
        // The part stays open to the end of the method, so the crates and the barrel belong to it
        // and their positions count from the deck.
        using var cargo = kit.Part("cargo", 0, .55f, 0);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(.3f, -.35f, 10), (-.25f, -.3f, 30)])
            using (kit.At(x, 0, z, turn)) kit.Crate(.36f);
        using (kit.At(.32f, 0, .85f)) kit.Barrel(.19f);
    }

    /// <summary>Builds an open crate for goods on the deck of a ship.</summary>
    public static void DeckCrate(Kit kit)
    {
        const float size = .42f, wall = .05f, height = .26f;
        kit.Box(size, .04f, size, Palette.WoodDark);
        // Subtracting the wall's thickness before halving puts its centre at .185, so its outer
        // face ends at .21, flush with the floor.
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * (size - wall) / 2, 0, 0)) kit.Box(wall, height, size, Palette.WoodLight, .01f);
            using (kit.At(0, 0, side * (size - wall) / 2)) kit.Box(size, height, wall, Palette.WoodLight, .01f);
        }
    }

    /// <summary>Builds a pallet for goods that a ship has brought.</summary>
    public static void DeckPallet(Kit kit)
    {
        const float size = .42f;
        // One loop variable serves both layers: three runners spaced along z, and three boards
        // spaced along x that lie on them at y = .05.
        foreach (int side in (int[])[-1, 0, 1])
        {
            using (kit.At(0, 0, side * .16f)) kit.Box(size, .05f, .06f, Palette.WoodDark);
            using (kit.At(side * .145f, .05f, 0)) kit.Box(.12f, .03f, size, Palette.WoodLight);
        }
    }

    /// <summary>
    /// Returns half the width at the rim: about .58 at the stern, .78 near the middle and .04 at
    /// the bow. At along = 1 the angle is about 3.127, just below pi. Beyond pi the sine would be
    /// negative and the fractional power would give NaN, so take care with 2.83.
    /// </summary>
    static float HullWidth(float along) =>
        .78f * MathF.Pow(MathF.Sin(MathF.Min(1, .45f + along * .9f) * MathF.PI * .5f + MathF.Max(0, along - .45f) * 2.83f), .7f);

    /// <summary>Returns the height of the hull's rim, which rises towards both ends.</summary>
    /// <param name="along">The position from the stern (0) to the bow (1).</param>
    static float HullRim(float along) => .78f + .62f * MathF.Pow(MathF.Abs(along - .42f) * 1.5f, 2.2f);

    /// <summary>Returns a point on the hull.</summary>
    /// <param name="along">The position from the stern (0) to the bow (1).</param>
    /// <param name="side">-1 and 1 are the two sides. Values in between are inside the hull.</param>
    /// <param name="height">The height, up to <see cref="HullRim"/>.</param>
    static Vector3 OnHull(float along, float side, float height)
    {
        // `up` is 0 at the keel and 1 at the rim. Its power .39 makes the hull round: halfway up
        // it already has 76% of its width. A height below Keel would give NaN. The last term of z
        // makes the bow lean forwards and the stern backwards with height.
        float up = (height - Keel) / (HullRim(along) - Keel);
        return new(side * HullWidth(along) * MathF.Pow(up, .39f), height, -1.75f + 3.6f * along + .25f * height * (along - .3f));
    }

    /// <summary>
    /// The lowest height OnHull accepts, where both sides meet at x = 0.
    /// </summary>
    const float Keel = -.12f;

    static void Hull(Kit kit, Paint paint)
    {
        const int steps = 20, planks = 5, belowWater = 3;
        const float water = .26f, deck = .55f;
        // Remembering the vertex count confines the smoothing to what is added after it. The rails
        // take a new start and their own angle.
        int start = kit.Soup.Positions.Count;
        for (int row = 0; row < belowWater + planks; row++)
        {
            // Rows 0 to 2 divide the space from the keel to y = .26 evenly, and rows 3 to 7 divide
            // the rest up to the rim. Row 2 ends exactly where row 3 begins, so there is no gap,
            // and the upper planks bend with the rim.
            float Height(float along, float up) =>
                row < belowWater ? float.Lerp(Keel, water, (row + up) / belowWater) : float.Lerp(water, HullRim(along), (row - belowWater + up) / planks);
            Paint plank = row < belowWater ? Palette.Red : row % 2 == 0 ? paint : paint.Lighter(.12f);
            foreach (int side in Solids.Sides)
                kit.Surface((u, v) => OnHull(u, side, Height(u, v)), steps, 1, (_, _) => plank, new(0, .6f, 0), twoSided: true);
            // Closes the stern: along stays 0 while u crosses from side -1 to 1, with the same row
            // heights as the sides.
            kit.Surface((u, v) => OnHull(0, 2 * u - 1, Height(0, v)), 1, 1, (_, _) => plank, new(0, .6f, 0), twoSided: true);
        }
        kit.Soup.Smooth(start, 30);

        start = kit.Soup.Positions.Count;
        foreach (int side in Solids.Sides)
            for (int i = 0; i < steps; i++)
                Rail(side, i / (float)steps, (i + 1) / (float)steps);
        kit.Soup.Smooth(start, 40);
        kit.Beam(OnHull(0, -1, HullRim(0)), OnHull(0, 1, HullRim(0)), .12f, .1f, Palette.WheatLight);

        // The deck consists of 20 crosswise strips that follow the hull's outline at .98 of its
        // width, just inside it. The point far below tells Face which way is inwards, so the
        // strips face up.
        for (int i = 0; i < steps; i++)
        {
            Vector3 Plank(int end, float side) => OnHull((i + end) / (float)steps, side * .98f, deck);
            kit.Face(new(0, -9, 0), i % 2 == 0 ? Palette.WoodLight : Palette.Plank, Plank(0, -1), Plank(0, 1), Plank(1, 1), Plank(1, -1));
        }

        // Adds one piece of the rim's rail, a tube with four sides and open ends. The midpoint of
        // the piece lies inside the tube and serves to turn the faces outwards.
        void Rail(int side, float from, float to)
        {
            var inside = (OnHull(from, side, HullRim(from)) + OnHull(to, side, HullRim(to))) / 2;
            ReadOnlySpan<(float Out, float Up)> corners = [(-.06f, -.05f), (.06f, -.05f), (.06f, .05f), (-.06f, .05f)];
            for (int i = 0; i < 4; i++)
            {
                var (a, b) = (corners[i], corners[(i + 1) % 4]);
                kit.Face(inside, Palette.WheatLight, Corner(from, a), Corner(from, b), Corner(to, b), Corner(to, a));
            }

            Vector3 Corner(float along, (float Out, float Up) corner)
            {
                // The direction of the rim comes from two points .01 to either side, clamped to 0
                // and 1 because the hull ends there. Corners depend only on `along` and the side,
                // so neighbouring pieces meet exactly.
                float back = MathF.Max(0, along - .01f), front = MathF.Min(1, along + .01f);
                var direction = OnHull(front, side, HullRim(front)) - OnHull(back, side, HullRim(back));
                // Turns the direction a quarter in the horizontal plane. For a rim running along
                // +z this gives +x, and multiplying by side makes it -x on the other side.
                var outwards = Vector3.Normalize(new Vector3(direction.Z, 0, -direction.X)) * side;
                return OnHull(along, side, HullRim(along)) + outwards * corner.Out + new Vector3(0, corner.Up, 0);
            }
        }
    }

    static void Cabin(Kit kit)
    {
        const float height = .74f;
        kit.Box(.9f, height, .8f, Palette.Cream);
        using (kit.At(0, height, 0)) kit.Box(1.08f, .12f, .98f, Palette.Terracotta);
        // The roll of -90 degrees points the lathe's axis to +x, out of the wall at x = .9 / 2.
        // Ring 2, the innermost, is the pane.
        using (kit.At(.45f, .5f, 0, 0, 0, -90))
            kit.Lathe([(.17f, 0), (.17f, .04f), (.11f, .05f), (0, .045f)], 10, ring => ring < 2 ? Palette.Wheat : Palette.Glass);
        using (kit.At(0, .05f, .4f)) kit.Box(.32f, .56f, .04f, Palette.Teal, .02f);
    }

    /// <summary>
    /// `widthLow` and `widthHigh` are half widths, measured from the mast to the edge of the sail.
    /// </summary>
    static void Sail(Kit kit, float low, float high, float widthLow, float widthHigh, Paint stripes)
    {
        const int count = 5, columns = 2;
        int start = kit.Soup.Positions.Count;
        for (int stripe = 0; stripe < count; stripe++)
            kit.Surface((u, v) =>
            {
                // Stripes join because `across` continues: stripe 0 at u = 1 and stripe 1 at u = 0
                // both give .2. `belly` is 0 at the side edges and 1 in the middle, so the sail
                // bulges forwards between fixed edges.
                float across = (stripe + u) / count, width = widthLow + (widthHigh - widthLow) * v, belly = MathF.Sin(across * MathF.PI);
                return new(
                    (across - .5f) * 2 * width,
                    low + (high - low) * v + .06f * belly * (1 - v),
                    .33f + .42f * belly * MathF.Sin((v * .85f + .12f) * MathF.PI));
            }, columns, 7, (_, _) => stripe % 2 == 0 ? stripes : Palette.White, new(0, (low + high) / 2, -3), twoSided: true);
        // The stripes are separate surfaces, so this pass is what lets the shading run across
        // their seams.
        kit.Soup.Smooth(start, 60);
        kit.Limb(new(-widthHigh - .08f, high, .31f), new(widthHigh + .08f, high, .31f), .045f, .045f, Palette.WoodDark, 6);
        kit.Limb(new(-widthLow - .08f, low, .31f), new(widthLow + .08f, low, .31f), .04f, .04f, Palette.WoodDark, 6);
    }

    public static void Hydroplane(this Kit kit, Paint paint, Paint wings)
    {
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .6f, .1f, .1f)) kit.Ball(.2f, .18f, 1.2f, (at, _) => at.Y > .02f ? Palette.White : wings, 3, smooth: true);
            foreach (float z in (ReadOnlySpan<float>)[-.25f, .55f]) kit.Beam(new(side * .58f, .2f, z), new(side * .22f, .75f, z), .06f, .06f, Palette.Iron);
        }
        // From here on everything is 1 higher, until the method returns. The floats and their
        // struts above are placed from the ground instead.
        using var _ = kit.At(0, 1, 0);
        // The nose is tested first, so its underside keeps the wing colour rather than the white
        // of the belly.
        kit.Ball(.42f, .42f, 1.35f, (at, facing) => at.Z > .8f ? wings : facing.Y < -.3f ? Palette.White : paint, 3, smooth: true);
        using (kit.At(0, .3f, .22f)) kit.Ball(.28f, .28f, .42f, Palette.GlassLight, 2, smooth: true);
        foreach (float y in (ReadOnlySpan<float>)[-.12f, .62f])
            using (kit.At(0, y, .32f)) kit.Box(4.1f, .09f, .74f, wings, .04f);
        foreach (int side in Solids.Sides)
        {
            // The struts run from -.05 to .64, which puts their ends inside the lower wing (-.12
            // to -.03) and the upper one (from .62).
            foreach (float z in (ReadOnlySpan<float>)[.1f, .55f]) kit.Beam(new(side * 1.5f, -.05f, z), new(side * 1.5f, .64f, z), .05f, .05f, Palette.White);
            using (kit.At(side * 1.7f, .71f, .32f)) kit.Box(.3f, .01f, .74f, Palette.White, 0);
        }
        using (kit.At(0, .12f, -1.18f))
        {
            kit.Box(1.5f, .07f, .45f, wings, .03f);
            kit.Box(.09f, .72f, .48f, paint, .03f);
        }
        using (kit.Part("propeller", 0, 0, 1.4f))
        {
            kit.Ball(.1f, .1f, .13f, Palette.White, 1, smooth: true);
            // The opposite pitch makes one blade the half-turn copy of the other, as on a real
            // propeller.
            foreach (int side in Solids.Sides)
                using (kit.At(side * .36f, 0, .04f, 0, side * 16)) kit.Ball(.34f, .075f, .025f, Palette.WoodDark, 1, smooth: true);
        }
    }

    /// <summary>
    /// Static initializers run in textual order, so Wheels has to be declared above this property.
    /// Otherwise Rolling would receive null.
    /// </summary>
    public static IReadOnlyList<Movement> Driving { get; } = [Rolling(Wheels)];
    public static IReadOnlyList<Movement> Cycling { get; } = [Rolling(["wheelFront", "wheelBack"])];
    /// <summary>
    /// A complete turn between time 0 and 1 ends in the pose it started from, so repeating it shows
    /// no jump.
    /// </summary>
    public static IReadOnlyList<Movement> Flying { get; } = [new("fly", .25f, (pose, time) => pose.Set("propeller", roll: time * 360))];

    /// <summary>The movements of the toy balloons above an order: in still air, during a ride, and while the order is handed over.</summary>
    public static IReadOnlyList<Movement> Swaying { get; } =
    [
        new("idle", 2.4f, (pose, time) => pose.Set("balloons", pitch: 2 * MathF.Sin(time * MathF.Tau), roll: 4 * MathF.Sin(time * MathF.Tau + 1))),
        new("motorun_idle", 1.6f, (pose, time) =>
            pose.Set("balloons", pitch: -14 + 5 * MathF.Sin(time * MathF.Tau), roll: 6 * MathF.Sin(time * MathF.Tau + 1))),
        new("Delivering", 2, (pose, time) =>
        {
            // `calm` is 0 at both ends and 1 halfway, so the roll and the stretch fade in and out.
            float calm = MathF.Sin(time * MathF.PI);
            // The yaw makes one turn that starts and stops gently: 56 degrees at time .25, 180 at
            // .5 and 360 at 1, which looks the same as 0.
            pose.Set("balloons",
                yaw: 360 * time * time * (3 - 2 * time),
                roll: 16 * calm * MathF.Sin(time * MathF.Tau * 3),
                stretch: 1 + .18f * calm * MathF.Abs(MathF.Sin(time * MathF.Tau * 2)));
        }),
    ];

    /// <summary>
    /// Positive pitch carries the top of a wheel towards +z, which is forwards. The names must be
    /// those the wheel helpers gave their parts.
    /// </summary>
    static Movement Rolling(string[] wheels) => new("drive", .8f, (pose, time) =>
    {
        foreach (string wheel in wheels) pose.Set(wheel, pitch: time * 360);
    });
}
