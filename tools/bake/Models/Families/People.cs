/*
 * Assembles a person from named parts and supplies the movements that turn and shift those parts.
 * Person scales the whole figure, places the legs at the hips and nests the arms and the head
 * inside the torso, so that whatever moves the torso carries them along, while the legs stay
 * independent. The clothes come from the outfit, which Leg, Arm and Torso each test for
 * themselves, so a new outfit has to be considered in all three. Movements refers to the parts
 * only by name, so the strings in Person, Limbs and the poses must agree.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds people and their movements. All have the same parts; a <see cref="PersonLook"/> defines size, colours, hair, hat and clothes.</summary>
/// <remarks>The parts that move are the torso with the head and the arms, and the legs. People face +z, so their left side is at +x.</remarks>
static class People
{
    /// <summary>
    /// These are heights above the ground before scaling, and also the points about which the parts
    /// turn. Neck equals the top of the body profiles in Torso, so the two must change together.
    /// </summary>
    const float Hips = .5f, Shoulders = .9f, Neck = 1.03f;

    public static void Person(this Kit kit, PersonLook look)
    {
        // People must fit through the doors of the houses.
        using var size = kit.At(0, 0, 0, scale: .85f * look.Height);
        // The side is 1 or -1, and +1 is the left because people face +z. The legs are built
        // before the torso part opens, so bending the torso doesn't move them.
        foreach (int side in Solids.Sides)
            using (kit.Part(side > 0 ? "legLeft" : "legRight", side * .145f, Hips, 0)) Leg(kit, look);
        // The torso turns about the hips. The shift by -Hips that follows lets everything inside
        // it use heights measured from the ground again.
        using var torso = kit.Part("torso", 0, Hips, 0);
        using (kit.At(0, -Hips, 0))
        {
            // The girth widens the body only in x and z. The arms move outwards by the same factor
            // but keep their own thickness, so they still meet the shoulders of a stout person.
            using (kit.Scaled(look.Girth, 1, look.Girth)) Torso(kit, look);
            foreach (int side in Solids.Sides)
                using (kit.Part(side > 0 ? "armLeft" : "armRight", side * .25f * look.Girth, Shoulders, 0)) Arm(kit, look, side);
            // The pivot is at the neck and the head is built .35 above it, so a nod swings the
            // head about the neck and not about its own middle.
            using (kit.Part("head", 0, Neck, .02f))
            using (kit.At(0, .35f, 0)) Heads.Head(kit, look);
        }
    }

    static void Leg(Kit kit, PersonLook look)
    {
        // A dress leaves the legs bare, and dungarees and overalls cover them in their own colour.
        // A coat ends above them, so the trousers show, as with the other outfits.
        var cloth = look.Outfit is Outfit.Dungarees or Outfit.Overall ? look.Clothes : look.Outfit == Outfit.Dress ? look.Skin : look.Trousers;
        kit.Limb(new(0, .02f, 0), new(0, -.3f, 0), .125f, .115f, cloth, 10);
        using (kit.At(0, -Hips, .04f))
        {
            kit.Ball(.13f, .13f, .19f, (at, _) => at.Y < 0 ? look.Shoes * .7f : look.Shoes, 2, smooth: true);
            using (kit.At(0, .1f, -.04f)) kit.Lathe([(.12f, 0), (.135f, .1f), (.1f, .12f)], 10, look.Shoes, 40);
        }
    }

    static void Arm(Kit kit, PersonLook look, int side)
    {
        // Only some outfits have long sleeves. With the others, the forearms are bare.
        var sleeve = look.Outfit is Outfit.Coat or Outfit.Overall or Outfit.Dress ? look.Clothes : look.Shirt;
        // A dress colours the upper arm but not the forearm, so it is tested for the sleeve above
        // and left out here.
        var under = look.Outfit is Outfit.Coat or Outfit.Overall ? sleeve : look.Skin;
        Vector3 elbow = new(side * .13f, -.24f, .03f), wrist = new(side * .13f, -.42f, .12f);
        kit.Limb(default, elbow, .105f, .09f, sleeve, 10);
        // This ball fills the gap where the two straight halves of the arm meet at an angle.
        using (kit.At(elbow.X, elbow.Y, elbow.Z)) kit.Ball(.095f, .095f, .095f, sleeve, 2, smooth: true);
        kit.Limb(elbow, wrist, .078f, .07f, under, 8);
        using (kit.At(wrist.X, wrist.Y - .05f, wrist.Z + .04f))
        {
            kit.Ball(.095f, .1f, .09f, look.Skin, 2, smooth: true);
            // Only the right hand holds something. It is built inside the arm part with the hand
            // as its origin, so it follows each swing of the arm. Without a held thing, nothing is
            // added.
            if (side < 0) look.Holds?.Invoke(kit);
        }
    }

    static void Torso(Kit kit, PersonLook look)
    {
        ReadOnlySpan<(float, float)> body = [(0, .36f), (.27f, .4f), (.31f, .52f), (.32f, .64f), (.29f, .82f), (.21f, .97f), (.11f, 1.03f)];
        switch (look.Outfit)
        {
            case Outfit.Dress:
                // Ring 0 is the underside of the skirt, from the axis out to the hem, and is
                // darker.
                kit.Lathe([(0, .3f), (.42f, .28f), (.37f, .42f), (.28f, .62f), (.29f, .8f), (.21f, .97f), (.11f, 1.03f)], 16,
                    ring => ring == 0 ? look.Clothes * .8f : look.Clothes, 60);
                break;
            case Outfit.Coat:
                ReadOnlySpan<(float, float)> coat = [(0, .26f), (.36f, .24f), (.34f, .46f), (.33f, .64f), (.3f, .82f), (.22f, .97f), (.12f, 1.03f)];
                kit.Lathe(coat, 16, look.Clothes, 60);
                Seam(kit, coat, look.Clothes * .8f);
                Buttons(kit, Palette.Wheat, .35f);
                break;
            case Outfit.Overall:
                kit.Lathe(body, 16, look.Clothes, 60);
                Seam(kit, body, look.Clothes * .7f);
                using (kit.At(.15f, .78f, .255f, 8, -18)) kit.Box(.13f, .1f, .03f, look.Shirt, .01f);
                break;
            default:
                bool isBib = look.Outfit is Outfit.Dungarees;
                // Seven points make six rings. Rings 0 and 1 end at a height of .52, which is the
                // waist: below it are the trousers or dungarees, above it the shirt.
                kit.Lathe(body, 16, ring => ring < 2 ? isBib ? look.Clothes : look.Trousers : look.Shirt, 60);
                if (look.Outfit == Outfit.Waistcoat) Waistcoat(kit, look);
                if (look.Outfit is Outfit.Dungarees or Outfit.Apron) Bib(kit, look, isBib ? .3f : .62f);
                break;
        }
        // This is the collar.
        kit.Lathe([(.15f, .97f), (.175f, 1.01f), (.12f, 1.05f)], 14, look.Scarf ?? look.Shirt.Lighter(.25f), 60);
        if (look.Scarf is { } scarf)
        {
            kit.Lathe([(.16f, .95f), (.235f, .99f), (.225f, 1.05f), (.13f, 1.08f)], 14, scarf, 60);
            using (kit.At(.1f, .72f, .28f, 0, -10, 6)) kit.Box(.12f, .27f, .05f, scarf * .93f, .02f);
        }
        // The origin for a worn thing is the front of the chest. It lies within the scaling by
        // girth, so it moves forwards and widens with the body.
        if (look.Wears is { } wears)
            using (kit.At(0, .72f, .31f)) wears(kit);
    }

    /// <summary>Builds the line along which coats and overalls close. It follows the shape of the body.</summary>
    static void Seam(Kit kit, ReadOnlySpan<(float Radius, float Height)> body, Paint paint)
    {
        // The first point is on the axis and the last one is at the neck, so both are left out.
        // With seven points, i runs from 1 to 4 and the line goes from the second point to the
        // sixth.
        for (int i = 1; i < body.Length - 2; i++)
            kit.Limb(new(0, body[i].Height, body[i].Radius), new(0, body[i + 1].Height, body[i + 1].Radius), .014f, .014f, paint, 5);
    }

    /// <summary>Builds the front part of dungarees or an apron, with its straps.</summary>
    static void Bib(Kit kit, PersonLook look, float length)
    {
        // The top is at .87 for either length: .3 for dungarees starts at .57, and .62 for an
        // apron starts at .25. The test against .4 tells the two apart, so a new length must stay
        // on the right side of it.
        using (kit.At(0, .87f - length, length > .4f ? .325f : .3f, 0, length > .4f ? -3 : -5))
        {
            kit.Box(length > .4f ? .44f : .36f, length, .07f, look.Clothes, .03f);
            using (kit.At(0, length * .35f, .035f)) kit.Box(.18f, .12f, .03f, look.Clothes * .86f, .01f);
        }
        using var kept = kit.Always();
        foreach (int side in Solids.Sides)
        {
            // Each strap is two beams, one up the chest and one over the shoulder. They overlap
            // slightly around a height of .92, which hides the joint.
            kit.Beam(new(side * .135f, .8f, .315f), new(side * .15f, .93f, .245f), .07f, .035f, look.Clothes);
            kit.Beam(new(side * .15f, .92f, .25f), new(side * .16f, 1.05f, .05f), .07f, .035f, look.Clothes);
            using (kit.At(side * .135f, .815f, .34f)) kit.Ball(.034f, .034f, .02f, 0xF7D27A, 1, smooth: true);
        }
    }

    static void Waistcoat(Kit kit, PersonLook look)
    {
        // The waistcoat is slightly wider than the chest and has a V-shaped opening.
        static float Chest(float y) => y < .64f ? .33f : .33f - (y - .64f) * (y - .64f) * 1.1f;
        foreach (int side in Solids.Sides)
            kit.Surface((u, v) =>
            {
                // The opening is an angle from the front, in radians. It grows from .06 at the
                // bottom to .56 at the top, which makes the V. From there u leads round to the
                // middle of the back, where the two mirrored halves meet.
                float y = .48f + v * .38f, open = .06f + v * v * .5f;
                var (sin, cos) = MathF.SinCos(open + u * (MathF.PI - open));
                return new(side * Chest(y) * 1.05f * sin, y, Chest(y) * 1.05f * cos);
            }, 12, 5, (_, _) => look.Clothes, new(0, .7f, 0), 60);
        Buttons(kit, look.Clothes * .6f, .35f);
    }

    static void Buttons(Kit kit, Paint paint, float z)
    {
        // Each higher button sits .012 further back, because the chest recedes: z goes from .35 to
        // .326 over the three.
        for (int i = 0; i < 3; i++)
            using (kit.At(.06f, .52f + i * .1f, z - i * .012f)) kit.Ball(.026f, .026f, .018f, paint, 1, smooth: true);
    }

    static readonly string[] Limbs = ["legLeft", "legRight", "armLeft", "armRight", "torso", "head"];

    /// <summary>
    /// The formulas treat time as running from 0 to 1, and each movement ends in the pose it began
    /// with, so it can repeat without a jump. Angles are in degrees. A negative pitch swings a
    /// hanging arm or leg forwards but tilts the torso and the head backwards.
    /// </summary>
    public static IReadOnlyList<Movement> Movements { get; } =
    [
        new("idle", 3, (pose, time) =>
        {
            float breath = MathF.Sin(time * MathF.Tau * 2), look = MathF.Sin(time * MathF.Tau);
            Stand(pose);
            pose.Set("torso", stretch: 1 + breath * .008f);
            pose.Set("head", pitch: breath, yaw: look * 12);
            pose.Set("armLeft", roll: 3 + breath * 2);
            pose.Set("armRight", roll: -3 - breath * 2);
        }),
        new("walk", .8f, (pose, time) =>
        {
            // Each arm swings against the leg on its side. The body is highest when the legs pass
            // each other, which happens twice per cycle, hence the absolute value.
            float swing = MathF.Sin(time * MathF.Tau), bounce = MathF.Abs(MathF.Cos(time * MathF.Tau));
            pose.Set("legLeft", pitch: -swing * 34);
            pose.Set("legRight", pitch: swing * 34);
            pose.Set("torso", pitch: 3, yaw: swing * 5, up: bounce * .04f);
            pose.Set("armLeft", pitch: swing * 32, roll: 5);
            pose.Set("armRight", pitch: -swing * 32, roll: -5);
            pose.Set("head", yaw: -swing * 4, pitch: -2);
        }) { Events = [(.2f, "step"), (.6f, "step")] },
        new("work", 1, (pose, time) =>
        {
            // The arms rise slowly and fall quickly.
            float lift = time < .65f ? MathF.Sin(time / .65f * MathF.PI / 2) : MathF.Cos((time - .65f) / .35f * MathF.PI / 2);
            Stand(pose);
            pose.Set("torso", pitch: 16 - lift * 14);
            pose.Set("armLeft", pitch: -40 - lift * 50);
            pose.Set("armRight", pitch: -50 - lift * 90);
            pose.Set("head", pitch: 8 - lift * 8);
        }) { Events = [(.98f, "hit")] },
        new("wave", 1.4f, (pose, time) =>
        {
            Stand(pose);
            // Arms are short and heads are large, so a waving hand is visible only at the side.
            pose.Set("torso", roll: -3);
            pose.Set("armRight", roll: -112 + MathF.Sin(time * MathF.Tau * 2) * 20);
            pose.Set("armLeft", roll: 6);
            pose.Set("head", roll: 6, pitch: -4);
        }),
        new("talk", 2, (pose, time) =>
        {
            float first = MathF.Sin(time * MathF.Tau), second = MathF.Sin(time * MathF.Tau * 2);
            Stand(pose);
            // Both hands move, so that players can see from a distance who is speaking.
            pose.Set("torso", yaw: first * 7);
            pose.Set("armLeft", pitch: -46 - second * 30, roll: 16);
            pose.Set("armRight", pitch: -40 + second * 30, roll: -14);
            pose.Set("head", pitch: second * 7, yaw: first * 10);
        }),
        new("rummage", 2.4f, (pose, time) =>
        {
            // The person bends down, searches with one hand after the other, and sometimes looks up.
            float search = MathF.Sin(time * MathF.Tau * 4), up = MathF.Max(0, MathF.Sin((time - .7f) / .3f * MathF.PI)) * (time > .7f ? 1 : 0);
            Stand(pose);
            pose.Set("torso", pitch: 30 - up * 26, yaw: search * 6);
            pose.Set("armLeft", pitch: -62 - search * 22 + up * 40, roll: 6);
            pose.Set("armRight", pitch: -62 + search * 22 + up * 40, roll: -6);
            pose.Set("head", pitch: 10 - up * 14, yaw: up * 16);
        }),
        new("ride", .9f, (pose, time) =>
        {
            // The legs pedal, as on a bicycle.
            float turn = MathF.Sin(time * MathF.Tau);
            pose.Set("legLeft", pitch: -58 - turn * 22);
            pose.Set("legRight", pitch: -58 + turn * 22);
            pose.Set("torso", pitch: 12);
            pose.Set("armLeft", pitch: -52, yaw: -8);
            pose.Set("armRight", pitch: -52, yaw: 8);
            pose.Set("head", pitch: -10);
        }),
        new("drive", 1, (pose, _) =>
        {
            // The rider of a scooter sits still.
            pose.Set("legLeft", pitch: -58);
            pose.Set("legRight", pitch: -58);
            pose.Set("torso", pitch: 12);
            pose.Set("armLeft", pitch: -52, yaw: -8);
            pose.Set("armRight", pitch: -52, yaw: 8);
            pose.Set("head", pitch: -10);
        }),
        new("lookBack", 1.2f, (pose, time) =>
        {
            // The rider of a scooter looks back at the load.
            float back = MathF.Sin(time * MathF.PI);
            pose.Set("legLeft", pitch: -58);
            pose.Set("legRight", pitch: -58);
            pose.Set("torso", pitch: 12 - back * 8, yaw: back * 34);
            pose.Set("armLeft", pitch: -52, yaw: -8);
            pose.Set("armRight", pitch: -52 + back * 30, yaw: 8);
            pose.Set("head", pitch: -10, yaw: back * 62);
        }),
        new("joy", .9f, (pose, time) =>
        {
            // The feet leave the ground at .15, are highest at .5 and land at .85. The legs need
            // the same rise as the torso because they aren't inside it, while the arms and the
            // head rise with it.
            float jump = MathF.Max(0, MathF.Sin((time - .15f) / .7f * MathF.PI)) * (time is > .15f and < .85f ? 1 : 0);
            pose.Set("legLeft", pitch: -jump * 18, up: jump * .32f);
            pose.Set("legRight", pitch: jump * 14, up: jump * .32f);
            pose.Set("torso", up: jump * .32f, stretch: 1 + jump * .05f);
            pose.Set("armLeft", roll: 20 + jump * 130);
            pose.Set("armRight", roll: -20 - jump * 130);
            pose.Set("head", pitch: -jump * 10);
        }),
    ];

    /// <summary>Sets all parts to their rest pose, before a movement changes some of them.</summary>
    static void Stand(Pose pose)
    {
        // Setting a part without values gives its rest pose, and a later call for the same part
        // replaces it, so this must come first. Movements that don't call this set all six parts
        // themselves.
        foreach (string limb in Limbs) pose.Set(limb);
    }
}
