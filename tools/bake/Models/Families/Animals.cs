/*
 * Models a cow, a pig, a llama, a dog and a cat, and defines the movements that pose them. Each
 * builder gives its proportions and a callback to OnFourLegs, which places the legs and then runs
 * the callback inside the torso part. The head and tail opened there follow the torso, but the
 * legs don't. Movements reach the parts only by name, so a name changed in a builder must change
 * in the movements too. Their time runs from 0 to 1 over the duration in seconds, and their waves
 * make whole turns, so the end meets the start.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds animals. They have large heads and dark eyes with a white highlight.</summary>
/// <remarks>Four-legged animals have the same parts, so they share their movements: a torso with a head and a tail, and four legs.</remarks>
static class Animals
{
    /// <summary>
    /// The order matters: even indices are left legs (+x) and the first two are front legs (+z).
    /// OnFourLegs places the legs by these rules, and the movements choose legs by the same
    /// indices.
    /// </summary>
    static readonly string[] Legs = ["legFrontLeft", "legFrontRight", "legBackLeft", "legBackRight"];

    /// <summary>Builds four legs and a torso.</summary>
    /// <param name="height">The height of the hips and shoulders.</param>
    /// <param name="halfWidth">Half the distance between the left and right legs.</param>
    /// <param name="halfLength">Half the distance between the front and back legs.</param>
    /// <param name="thickness">The radius of the legs.</param>
    /// <param name="leg">The colour of the legs.</param>
    /// <param name="foot">The colour of the feet.</param>
    /// <param name="torso">Builds the rest of the animal. The origin is in the middle between the tops of the legs.</param>
    static void OnFourLegs(Kit kit, float height, float halfWidth, float halfLength, float thickness, Paint leg, Paint foot, Action torso)
    {
        // Each leg's origin is its hip or shoulder, so a pitch swings the whole leg from the top.
        // Index 2 gives +halfWidth and -halfLength, the back left leg.
        for (int i = 0; i < 4; i++)
            using (kit.Part(Legs[i], i % 2 == 0 ? halfWidth : -halfWidth, height, i < 2 ? halfLength : -halfLength))
            {
                kit.Limb(default, new(0, -height + thickness, 0), thickness * 1.05f, thickness * .88f, leg, 9);
                // The foot starts on the ground and reaches 1.2 times the thickness, while the leg
                // ends at 1 times. For the cow that is .168 against .14, so the overlap hides the
                // joint.
                using (kit.At(0, -height, 0)) kit.Lathe([(thickness * .95f, 0), (thickness, thickness * .85f), (thickness * .7f, thickness * 1.2f)], 9, foot);
            }
        // The torso's origin is at hip height, so positions in the callback are relative to that
        // and not to the ground.
        using (kit.Part("torso", 0, height, 0)) torso();
    }

    /// <summary>
    /// Adds a mirrored pair of eyes at x and -x, each turned 14 degrees outwards to follow the
    /// curve of the head. The position is relative to the caller's current one, and the other
    /// measures scale with size.
    /// </summary>
    public static void Eyes(Kit kit, float x, float y, float z, float size)
    {
        // This scope lasts until the method returns, so it covers both eyes and their highlights.
        using var kept = kit.Always();
        foreach (int side in Solids.Sides)
            using (kit.At(side * x, y, z, side * 14))
            {
                kit.Ball(size * .78f, size, size * .5f, Palette.Ink, kit.IsFar ? 1 : 2, smooth: true);
                // The x offset isn't multiplied by side, so both highlights sit towards +x, as if
                // lit by one light. The highlight reaches .6 of size forwards and the dark ball
                // only .5, so it stays visible.
                using (kit.At(.25f * size, .35f * size, .4f * size)) kit.Ball(size * .27f, size * .32f, size * .2f, 0xFFFFFF, 1, smooth: true);
            }
    }

    /// <summary>Moves a point of a ball, so that the ball becomes more like a box, with a flat back and a full belly.</summary>
    static Vector3 Boxy(Vector3 point)
    {
        // A power below 1 moves values between 0 and 1 outwards but keeps both ends: .5 becomes
        // about .57. The ball bulges between its axes without growing along them. The sign is put
        // back separately because a fractional power of a negative number is NaN.
        static float Press(float value) => MathF.CopySign(MathF.Pow(MathF.Abs(value), .8f), value);
        return new(Press(point.X), Press(point.Y), Press(point.Z));
    }

    public static void Cow(this Kit kit) => OnFourLegs(kit, .62f, .27f, .46f, .14f, Palette.White, 0x5A4038, () =>
    {
        Paint spot = 0x5A4038;
        (Vector3 At, float Radius)[] spots =
        [
            (new(.35f, .33f, .4f), .3f),
            (new(-.36f, .38f, -.25f), .33f),
            (new(.3f, -.02f, -.55f), .24f),
            (new(-.2f, .58f, .45f), .2f),
            (new(.1f, .63f, -.6f), .22f)
        ];
        // The spots are given relative to the torso but the ball's points relative to its own
        // middle, so .24 is added before measuring. It must equal the height in this At, or the
        // spots shift. Elsewhere the white turns creamier the more the surface faces down. Inside
        // Any, spot is an entry of the list; after the question mark it is the brown paint.
        using (kit.At(0, .24f, 0))
            kit.Ball(.46f, .43f, .74f, (at, facing) => spots.Any(spot => Vector3.Distance(at + new Vector3(0, .24f, 0), spot.At) < spot.Radius)
                ? spot : ((Paint)Palette.White).Mix(0xF3DCC8, Math.Clamp(-facing.Y, 0, 1)), 4, smooth: true, press: Boxy);
        using (kit.At(0, -.12f, -.3f)) kit.Ball(.17f, .12f, .17f, Palette.Pink, 2, smooth: true);
        using (kit.At(0, .31f, .7f, 0, 70)) kit.Lathe([(.27f, -.035f), (.3f, 0), (.27f, .035f)], 14, Palette.Red, 60);
        using (kit.At(0, .16f, 1)) kit.Ball(.085f, .09f, .085f, Palette.Wheat, 2, smooth: true);

        // The part's origin is the neck, where the head turns. The second At moves the shapes up
        // and forwards from there without moving that pivot.
        using (kit.Part("head", 0, .44f, .66f))
        using (kit.At(0, .16f, .2f, 0, 6))
        {
            // Leaves a white stripe .26 wide down the face and a white lower half. The eyes, at x
            // = .185, lie in the dark patches.
            kit.Ball(.33f, .35f, .32f, (at, _) => MathF.Abs(at.X) > .13f && at.Y > -.05f ? spot : Palette.White, 3, smooth: true);
            using (kit.At(0, -.17f, .2f)) kit.Ball(.27f, .2f, .2f, Palette.Pink, 2, smooth: true);
            foreach (int side in Solids.Sides)
            {
                using (kit.At(side * .1f, -.13f, .385f)) kit.Ball(.035f, .045f, .02f, 0xC4666B, 1, smooth: true);
                using (kit.At(side * .38f, .12f, -.04f, 0, 0, side * -18))
                {
                    kit.Ball(.17f, .075f, .06f, spot, 2, smooth: true);
                    using (kit.At(0, -.01f, .035f)) kit.Ball(.11f, .045f, .035f, Palette.Pink, 1, smooth: true);
                }
                kit.Limb(new(side * .15f, .28f, -.02f), new(side * .25f, .46f, 0), .06f, .025f, 0xEAD6A6, 7);
            }
            Eyes(kit, .185f, .08f, .265f, .085f);
            using (kit.At(0, .33f, .06f)) kit.Ball(.13f, .08f, .12f, Palette.White, 1, .2f, true);
        }
        using (kit.Part("tail", 0, .46f, -.7f))
        {
            kit.Limb(default, new(.06f, -.46f, -.2f), .04f, .03f, Palette.White, 6);
            using (kit.At(.065f, -.54f, -.21f)) kit.Ball(.07f, .12f, .07f, spot, 1, .1f, true);
        }
    });

    public static void Pig(this Kit kit) => OnFourLegs(kit, .36f, .22f, .32f, .11f, 0xF5A5A0, 0xC9706E, () =>
    {
        Paint skin = 0xF9B4AE;
        using (kit.At(0, .2f, 0))
            kit.Ball(.42f, .38f, .58f, (_, facing) => skin.Mix(0xE98F8C, Math.Clamp(-facing.Y * .6f, 0, 1)), 3, smooth: true, press: Boxy);
        using (kit.Part("head", 0, .28f, .46f))
        using (kit.At(0, .08f, .12f))
        {
            kit.Ball(.32f, .3f, .28f, skin, 3, smooth: true);
            // The pitch of 90 turns the profile's axis forwards. Its last point has radius 0,
            // which closes the front of the snout at z = .34, just behind the middle of the
            // nostrils at .345.
            using (kit.At(0, -.05f, .25f, 0, 90)) kit.Lathe([(.14f, -.06f), (.15f, .06f), (.12f, .09f), (0, .09f)], 12, 0xF08C88, 50);
            foreach (int side in Solids.Sides)
            {
                using (kit.At(side * .05f, -.05f, .345f)) kit.Ball(.022f, .035f, .012f, 0xB5585A);
                using (kit.At(side * .2f, .27f, .02f, side * 20, 24, side * -24)) kit.Ball(.1f, .13f, .045f, 0xF08C88, 2, smooth: true);
            }
            Eyes(kit, .15f, .08f, .215f, .06f);
        }
        using (kit.Part("tail", 0, .34f, -.56f))
            for (int i = 0; i < 7; i++)
            {
                // A spiral of radius .07 that starts at the tail's origin. Each step turns .9
                // radians and goes back .028, so seven steps make about one full turn over .196.
                // Each piece starts where the previous one ends, which leaves no gaps.
                Vector3 Curl(int step) => new(.07f * MathF.Cos(step * .9f) - .07f, .07f * MathF.Sin(step * .9f), -step * .028f);
                kit.Limb(Curl(i), Curl(i + 1), .028f, .026f, 0xF08C88, 5);
            }
    });

    public static void Lama(this Kit kit, Paint wool) => OnFourLegs(kit, .68f, .2f, .36f, .11f, wool * .97f, 0x6B4A38, () =>
    {
        using (kit.At(0, .2f, 0)) kit.Ball(.42f, .4f, .62f, (_, facing) => wool * (.95f + .07f * facing.Y), 2, .09f, press: Boxy);
        // The blanket is woven, with stripes.
        using (kit.At(0, .215f, .02f))
            kit.Surface((u, v) =>
            {
                // As u goes from 0 to 1, the angle goes from -1.25 to 1.25 radians, about 72
                // degrees down each side from the top of the back.
                var (sin, cos) = MathF.SinCos((u - .5f) * 2.5f);
                // The radii .46 and .44 exceed the body's .42 and .4, so the blanket lies on top.
                // Its stripes are .125 wide. Adding 9 keeps the number positive, because the cast
                // rounds towards zero and would otherwise make one stripe twice as wide around z =
                // 0. For z = .1 it gives 72, which is red; for z = -.1 it gives 71, which is teal.
                return new(.46f * sin, .44f * cos, (v - .5f) * .62f);
            }, 8, 5, (at, _) => (int)((at.Z + 9) * 8) % 2 == 0 ? Palette.Red : at.Z > 0 ? Palette.Wheat : Palette.Teal, Vector3.Zero, twoSided: true);

        using (kit.Part("head", 0, .36f, .46f))
        {
            // The neck belongs to the head part, so it bends from its base when the animal eats.
            kit.Limb(new(0, -.05f, 0), new(0, .62f, .16f), .21f, .17f, wool, 10);
            using (kit.At(0, .78f, .22f))
            {
                kit.Ball(.22f, .23f, .23f, wool, 2, .05f, true);
                using (kit.At(0, -.06f, .2f)) kit.Ball(.13f, .11f, .15f, wool.Mix(0xE8C9A0, .6f), 2, smooth: true);
                using (kit.At(0, -.03f, .345f)) kit.Ball(.045f, .03f, .02f, 0x6B4A38, 1, smooth: true);
                foreach (int side in Solids.Sides)
                    using (kit.At(side * .11f, .28f, -.02f, 0, 0, side * -10)) kit.Ball(.05f, .15f, .045f, wool, 2, smooth: true);
                using (kit.At(0, .2f, .06f)) kit.Ball(.15f, .11f, .13f, wool.Lighter(.3f), 1, .2f, true);
                Eyes(kit, .135f, .03f, .165f, .05f);
            }
            // The neck leans forwards .16 over a height of .67, about 13 degrees, so this pitch
            // keeps the collar nearly square to it.
            using (kit.At(0, .28f, .08f, 0, 14)) kit.Lathe([(.2f, -.03f), (.225f, 0), (.2f, .04f)], 12, Palette.Red, 50);
        }
        using (kit.Part("tail", 0, .42f, -.56f)) kit.Ball(.12f, .15f, .12f, wool, 1, .12f, true);
    });

    public static void Dog(this Kit kit) => OnFourLegs(kit, .3f, .15f, .24f, .085f, 0xD9995A, 0xF3DDB8, () =>
    {
        Paint coat = 0xDB9A58;
        using (kit.At(0, .14f, 0)) kit.Ball(.26f, .25f, .4f, (_, facing) => coat.Mix(0xF6E3C2, Math.Clamp(-facing.Y * 1.2f, 0, 1)), 2, .08f, true);
        // Scatters tufts over the coat, each in a slightly different shade. The ranges keep their
        // middles within the body's width, height and length, so they break up its outline without
        // floating beside it.
        for (int i = 0; i < 8; i++)
            using (kit.At(kit.Random(-.2f, .2f), .14f + kit.Random(-.1f, .18f), kit.Random(-.34f, .2f)))
                kit.Ball(.12f, .1f, .13f, coat * kit.Random(.94f, 1.05f), 1, .15f, true);
        using (kit.At(0, .24f, .28f, 0, 55)) kit.Lathe([(.2f, -.03f), (.225f, 0), (.2f, .03f)], 12, Palette.Teal, 50);
        using (kit.Part("head", 0, .28f, .26f))
        using (kit.At(0, .2f, .12f))
        {
            kit.Ball(.3f, .28f, .27f, coat, 3, smooth: true);
            using (kit.At(0, -.09f, .2f)) kit.Ball(.16f, .12f, .15f, 0xF6E3C2, 2, smooth: true);
            using (kit.Always())
            using (kit.At(0, -.03f, .345f)) kit.Ball(.055f, .045f, .035f, Palette.Ink, 2, smooth: true);
            using (kit.At(0, -.17f, .27f, 0, 20)) kit.Ball(.05f, .03f, .08f, 0xF0787A, 1, smooth: true);
            for (int i = -1; i <= 1; i++)
                using (kit.At(i * .1f, .26f, .06f)) kit.Ball(.1f, .09f, .1f, coat.Lighter(.1f), 1, .2f, true);
            // One ear stands up, the other hangs down.
            using (kit.At(.23f, .26f, 0, 0, 0, -22)) kit.Ball(.08f, .19f, .06f, 0xB5753A, 2, smooth: true);
            using (kit.At(-.3f, .05f, 0, 0, 0, -14)) kit.Ball(.08f, .19f, .09f, 0xB5753A, 2, smooth: true);
            Eyes(kit, .125f, .04f, .225f, .058f);
        }
        using (kit.Part("tail", 0, .3f, -.36f))
        {
            kit.Limb(default, new(0, .24f, -.14f), .07f, .06f, coat, 7);
            using (kit.At(0, .28f, -.16f)) kit.Ball(.09f, .11f, .09f, 0xF6E3C2, 1, .12f, true);
        }
    });

    public static void Cat(this Kit kit) => OnFourLegs(kit, .3f, .13f, .24f, .075f, 0x9A938F, 0xF7F2EA, () =>
    {
        Paint coat = 0x9C9591, stripe = 0x6E6864;
        // The stripes repeat every .24 along the body, and each takes a bit more than a third of
        // that. The condition on facing keeps them off the belly.
        using (kit.At(0, .12f, 0)) kit.Ball(.24f, .22f, .4f, (at, facing) => facing.Y > -.1f && MathF.Sin(at.Z * 26) > .35f ? stripe : coat, 3, smooth: true);
        using (kit.At(0, .2f, .28f, 0, 55)) kit.Lathe([(.17f, -.03f), (.195f, 0), (.17f, .03f)], 12, Palette.Blue, 50);
        using (kit.At(0, .06f, .42f)) kit.Ball(.05f, .05f, .05f, Palette.Wheat, 1, smooth: true);
        using (kit.Part("head", 0, .24f, .26f))
        using (kit.At(0, .18f, .12f))
        {
            kit.Ball(.29f, .25f, .25f, (at, _) => at.Y > .1f && MathF.Sin(at.X * 40) > .4f ? stripe : coat, 3, smooth: true);
            using (kit.At(0, -.09f, .19f)) kit.Ball(.13f, .085f, .09f, 0xF7F2EA, 2, smooth: true);
            using (kit.Always())
            using (kit.At(0, -.05f, .28f)) kit.Ball(.03f, .022f, .02f, Palette.Pink, 1, smooth: true);
            foreach (int side in Solids.Sides)
            {
                using (kit.At(side * .17f, .19f, 0, 0, 0, side * -14)) kit.Lathe([(.1f, 0), (0, .18f)], 5, coat);
                // The upper whisker rises by .02 towards its end and the lower one falls by .01,
                // so they fan out.
                for (int i = 0; i < 2; i++)
                    kit.Limb(new(side * .1f, -.08f - i * .03f, .25f), new(side * .3f, -.06f - i * .06f, .22f), .007f, .005f, Palette.White, 4);
            }
            Eyes(kit, .12f, .03f, .205f, .055f);
        }
        using (kit.Part("tail", 0, .24f, -.36f))
            for (int i = 0; i < 5; i++)
            {
                // The tail rises .1 per step while the sine first bends it backwards, farthest at
                // step 2, and then forwards again. Neighbouring pieces share a point, so the rings
                // of colour join.
                Vector3 Bend(int step) => new(0, step * .1f, -.05f - .1f * MathF.Sin(step * .7f));
                kit.Limb(Bend(i), Bend(i + 1), .055f, .05f, i % 2 == 0 ? coat : stripe, 7);
            }
    });

    /// <summary>
    /// Static properties are initialised from top to bottom, so this must stay above CatMovements
    /// and DogMovements. Below them, they would take in null.
    /// </summary>
    static Movement Sleeping { get; } = new("Sleeping", 4, (pose, time) =>
    {
        float breath = MathF.Sin(time * MathF.Tau);
        // The legs don't follow the torso, so they are lowered on their own. The cat's and dog's
        // hips go from .3 to .09, about the radius of a leg, and the legs lie forwards on the
        // ground. Taller animals would float in this pose.
        for (int i = 0; i < 4; i++) pose.Set(Legs[i], pitch: -82, up: -.21f);
        pose.Set("torso", up: -.19f, stretch: 1 + breath * .025f);
        // The head already sinks with the torso, so this .16 comes on top of the torso's .19.
        pose.Set("head", pitch: 20, yaw: 24, roll: 12, up: -.16f, forward: .04f);
        pose.Set("tail", pitch: -80, yaw: 40);
    });

    /// <summary>Creates the movement of an animal that eats.</summary>
    /// <param name="bend">How far the animal lowers its head, in degrees.</param>
    static Movement Eating(float bend) => new("eat", 2, (pose, time) =>
    {
        // The head goes down, takes a few bites and comes up again.
        float down = Math.Clamp(MathF.Min(time, 1 - time) * 6, 0, 1), chew = MathF.Sin(time * MathF.Tau * 5) * down;
        foreach (string leg in Legs) pose.Set(leg);
        // The head inherits this tilt, so at the lowest point it is pitched 5 degrees more than
        // its own angle.
        pose.Set("torso", pitch: down * 5);
        // The value of down climbs to 1 in the first sixth of the time and falls in the last.
        // Chewing is scaled by it, so it fades out as the head rises. With a bend of 42 at time
        // .05, down is .3 and chew is .3, which gives 12.6 + 1.5 = 14.1 degrees.
        pose.Set("head", pitch: down * bend + chew * 5, up: -down * .1f);
        pose.Set("tail", yaw: MathF.Sin(time * MathF.Tau * 2) * 16);
    });

    /// <summary>
    /// Grazing replaces the entry named "eat", so that name must stay. CatMovements and
    /// DogMovements copy this list while they are initialised, so it must come before them.
    /// </summary>
    public static IReadOnlyList<Movement> FourLegged { get; } =
    [
        new("idle", 3, (pose, time) =>
        {
            float breath = MathF.Sin(time * MathF.Tau * 2), slow = MathF.Sin(time * MathF.Tau);
            foreach (string leg in Legs) pose.Set(leg);
            pose.Set("torso", stretch: 1 + breath * .01f);
            pose.Set("head", pitch: breath * 2, yaw: slow * 14);
            pose.Set("tail", yaw: MathF.Sin(time * MathF.Tau * 3) * 14, pitch: slow * 6);
        }),
        new("walk", 1, (pose, time) =>
        {
            float swing = MathF.Sin(time * MathF.Tau);
            // Diagonal legs swing together: front left with back right, against the other two.
            for (int i = 0; i < 4; i++) pose.Set(Legs[i], pitch: (i is 0 or 3 ? -swing : swing) * 26);
            // The cosine is 0 when the legs are spread widest, at .25 and .75, so the body is
            // lowest there. The "step" events fall on the same moments.
            pose.Set("torso", up: MathF.Abs(MathF.Cos(time * MathF.Tau)) * .025f, roll: swing * 1.5f);
            pose.Set("head", pitch: MathF.Sin(time * MathF.Tau * 2) * 4);
            pose.Set("tail", yaw: swing * 12);
        }) { Events = [(.25f, "step"), (.75f, "step")] },
        Eating(bend: 42),
        new("jump", 3, (pose, time) =>
        {
            // The animal hops once, then looks around.
            var (lift, press) = Hop(time * 3);
            // Hop expects seconds, hence the time multiplied by the duration of 3. The legs rise
            // by the same .3 as the torso, or they would separate in the air. While crouching,
            // only the torso sinks and the feet stay down.
            for (int i = 0; i < 4; i++) pose.Set(Legs[i], pitch: (i < 2 ? -30 : 30) * lift, up: lift * .3f);
            pose.Set("torso", up: lift * .3f - press * .05f, pitch: -lift * 10, stretch: 1 - press * .08f);
            pose.Set("head", pitch: -lift * 12 - 6, yaw: MathF.Sin(time * MathF.Tau) * 10);
            pose.Set("tail", yaw: MathF.Sin(time * MathF.Tau * 6) * 24);
        }),
    ];

    /// <summary>Returns the usual movements for an animal that has to lower its head farther to eat, such as a llama.</summary>
    /// <param name="bend">How far the animal lowers its head, in degrees.</param>
    public static IReadOnlyList<Movement> Grazing(float bend) => [.. FourLegged.Select(movement => movement.Name == "eat" ? Eating(bend) : movement)];

    /// <summary>Movements of single parts, which can play together. Names end with "@" and a part: only one movement of each part plays at a time.</summary>
    public static IReadOnlyList<Movement> InParts { get; } =
    [
        new("stand@body", 3, (pose, time) =>
        {
            // This movement leaves out the head and tail, because the others in the list set them
            // and may play at the same time.
            foreach (string leg in Legs) pose.Set(leg);
            pose.Set("torso", stretch: 1 + MathF.Sin(time * MathF.Tau) * .012f);
        }),
        new("swing@tail", 1.6f, (pose, time) => pose.Set("tail", roll: MathF.Sin(time * MathF.Tau) * 42, pitch: 14)),
        new("look@head", 6, (pose, time) => pose.Set("head", yaw: MathF.Sin(time * MathF.Tau) * 16)),
        new("nod@head", 1.4f, (pose, time) => pose.Set("head", pitch: (1 - MathF.Cos(time * MathF.Tau * 2)) * 17)),
    ];

    /// <summary>The movements of the cat, which can also sleep.</summary>
    public static IReadOnlyList<Movement> CatMovements { get; } = [.. FourLegged, Sleeping];

    /// <summary>The movements of the dog, which shows its mood by the way it stands, sits and lies.</summary>
    public static IReadOnlyList<Movement> DogMovements { get; } =
    [
        .. FourLegged,
        new("Happy_Idle", 1.5f, (pose, time) =>
        {
            // The dog steps from one front paw to the other and wags its tail.
            float dance = MathF.Sin(time * MathF.Tau * 2), lift = MathF.Abs(dance);
            // Only the front legs move, in opposite directions, and Max lifts just one at a time.
            // When dance is .5, the front left leg has a pitch of 7 and is raised .03, while the
            // front right has -7 and stays down.
            for (int i = 0; i < 4; i++)
                pose.Set(Legs[i], pitch: i < 2 ? (i == 0 ? dance : -dance) * 14 : 0, up: i < 2 ? MathF.Max(0, i == 0 ? dance : -dance) * .06f : 0);
            // The torso rises with either paw because lift has no sign, but it rolls to alternate
            // sides with dance.
            pose.Set("torso", up: lift * .03f, pitch: -6, roll: dance * 3);
            pose.Set("head", pitch: -10 + lift * 6, roll: dance * 8);
            pose.Set("tail", yaw: MathF.Sin(time * MathF.Tau * 5) * 36);
        }),
        new("Stand_Sad_Idle", 4, (pose, time) =>
        {
            float breath = MathF.Sin(time * MathF.Tau * 2), slow = MathF.Sin(time * MathF.Tau);
            foreach (string leg in Legs) pose.Set(leg);
            pose.Set("torso", pitch: 4, stretch: 1 + breath * .01f);
            pose.Set("head", pitch: 26 + breath * 2, yaw: slow * 8, up: -.05f);
            // The dog's tail is built leaning back about 30 degrees from upright, so another 105
            // makes it hang down behind.
            pose.Set("tail", pitch: -105, up: -.04f);
        }),
        new("Sitting_Sad", 4, (pose, time) =>
        {
            float breath = MathF.Sin(time * MathF.Tau * 2), slow = MathF.Sin(time * MathF.Tau);
            // The back legs fold forwards and their hips drop to .1, while the front legs stay
            // upright to carry the raised chest.
            for (int i = 0; i < 4; i++) pose.Set(Legs[i], pitch: i < 2 ? 0 : -72, up: i < 2 ? 0 : -.2f, forward: i < 2 ? -.04f : .02f);
            pose.Set("torso", pitch: -30, up: -.04f, stretch: 1 + breath * .01f);
            // The torso leans back 30 degrees and takes the head along, so 46 leaves it looking
            // down by about 16.
            pose.Set("head", pitch: 46 + breath * 2, yaw: slow * 10);
            pose.Set("tail", pitch: -70);
        }),
        Sleeping,
    ];

    /// <summary>Returns the height of a hopping animal, and how far it crouches before and after the hop. Both range from 0 to 1.</summary>
    public static (float Lift, float Press) Hop(float seconds)
    {
        // Half a sine wave: 0 at and beyond both ends, and 1 halfway between them.
        static float Arch(float time, float from, float to) => time <= from || time >= to ? 0 : MathF.Sin((time - from) / (to - from) * MathF.PI);
        // The two crouches don't overlap, so their sum stays within 1. Each overlaps the hop by
        // .05 seconds, which blends them: at .225 the lift is about .17 and the press about .31.
        // At .425 the result is (1, 0), and from .85 on it is (0, 0).
        return (Arch(seconds, .2f, .65f), Arch(seconds, 0, .25f) + Arch(seconds, .6f, .85f));
    }
}
