namespace Corvane.Bake.Models;

/// <summary>Builds a broken ferry that players can find on an expedition.</summary>
/// <remarks>The model stands on y = 0, around x = z = 0, and is about 2 units wide. A farm cell is 1.65 units wide.</remarks>
static class FerryWrecks
{
    /// <summary>Builds one half of a ferry whose bow points upwards, and its timetable.</summary>
    public static void HalfFerry(this Kit kit)
    {
        kit.SandPatch();
        using (kit.At(-.05f, .12f, -.1f, yaw: 52, pitch: -34))
        {
            Hull(kit);
            BrokenPlanks(kit);
            Bench(kit);
            Mast(kit);
        }
        using (kit.At(.7f, 0, .5f, yaw: 42)) Timetable(kit);
    }

    /// <summary>Builds the hull with its deck. The ferry is broken at z = -.3, and its bow is at z = 1.15.</summary>
    static void Hull(Kit kit)
    {
        kit.Surface((along, across) => Point(along, across, 1), 7, 10, (at, _) => Stripes(at), inside: new(0, 1.6f, 0), twoSided: true);
        kit.Surface((along, across) => Point(along, across, .8f) with { Y = .2f + .14f * along * along }, 7, 1,
            (_, _) => Palette.WoodLight, inside: new(0, -5, 0), twoSided: true);

        // Returns a point of the hull. "Along" is 0 at the broken end and 1 at the bow, "across" is 0 and 1 at the two sides.
        static Vector3 Point(float along, float across, float shareOfWidth)
        {
            float side = (across - .5f) * 2 * shareOfWidth, halfWidth = .72f * MathF.Sqrt(1 - along * along * .94f);
            return new(side * halfWidth, .02f + .4f * MathF.Pow(side, 4) + .14f * along * along, along * 1.45f - .3f);
        }

        // The hull has blue stripes and a white rim.
        static Paint Stripes(Vector3 at) => at.Y > .32f ? Palette.White : (int)((at.Z + 3) * 3) % 2 == 0 ? Palette.Blue : 0x5FA9E0;
    }

    /// <summary>Builds the uneven ends of the planks where the ferry is broken.</summary>
    static void BrokenPlanks(Kit kit)
    {
        for (int i = 0; i < 5; i++)
            using (kit.At(-.44f + i * .22f, .19f, -.36f)) kit.Box(.17f, .05f, .3f + i * 7 % 4 * .11f, Palette.Wood, .01f);
    }

    static void Bench(Kit kit)
    {
        using (kit.At(0, .25f, .35f)) kit.Box(1.1f, .07f, .24f, Palette.Wood, .02f);
    }

    /// <summary>Builds the mast with a torn flag.</summary>
    static void Mast(Kit kit)
    {
        kit.Limb(new(0, .2f, .1f), new(0, 1.5f, .1f), .05f, .04f, Palette.WoodDark, 6);
        using (kit.At(0, 1.02f, .1f, yaw: -90))
            kit.Extrude([new(.03f, 0), new(.62f, .1f), new(.5f, .2f), new(.6f, .28f), new(.03f, .42f)], .04f, Palette.Red);
    }

    /// <summary>Builds a white board with three lines on a post.</summary>
    static void Timetable(Kit kit)
    {
        kit.Beam(default, new(0, .78f, 0), .07f, .07f, Palette.Wood);
        using (kit.At(0, .5f, .05f)) kit.Box(.5f, .4f, .06f, Palette.White, .02f);
        Line(y: .58f, x: -.04f, width: .26f, Palette.Denim);
        Line(y: .68f, x: 0, width: .36f, Palette.Red);
        Line(y: .78f, x: -.04f, width: .26f, Palette.Denim);

        void Line(float y, float x, float width, Paint paint)
        {
            using (kit.At(x, y, .09f)) kit.Box(width, .04f, .01f, paint, 0);
        }
    }
}
