/*
 * Models a rabbit and a butterfly as named parts, and describes how these parts move. The builders
 * open a part with kit.Part and draw into it until its scope ends, while the movements address the
 * same parts by name through Pose.Set. The names in both places must therefore match exactly. Time
 * runs from 0 to 1 within a movement, and angles are in degrees.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds small wild animals that live around the farm.</summary>
static class WildAnimals
{
    public static void Rabbit(this Kit kit, Paint fur)
    {
        // The feet are closed before the torso opens, so they don't belong to it, and a jump has
        // to lift them separately.
        foreach (int side in Solids.Sides)
            using (kit.Part(side > 0 ? "footLeft" : "footRight", side * .13f, .06f, -.12f))
            using (kit.At(0, 0, .1f)) kit.Ball(.07f, .055f, .17f, fur * .94f, 1, smooth: true);
        // This scope lasts until the end of the method, so the front legs, the head and the ears
        // are built inside the torso.
        using var torso = kit.Part("torso", 0, .1f, -.05f);
        // Only faces that look downwards become white: at facing.Y = -.5 the share of white is .4,
        // and straight down it is .8.
        using (kit.At(0, .16f, 0, 0, -14)) kit.Ball(.21f, .22f, .3f, (_, facing) => fur.Mix(Palette.White, Math.Clamp(-facing.Y * .8f, 0, 1)), 3, smooth: true);
        using (kit.At(0, .16f, -.31f)) kit.Ball(.1f, .1f, .1f, Palette.White, 1, .15f, true);
        foreach (int side in Solids.Sides)
            kit.Limb(new(side * .09f, .08f, .2f), new(side * .09f, -.08f, .24f), .05f, .045f, fur * .96f, 7);
        using var kept = kit.Always();
        using var head = kit.Part("head", 0, .28f, .2f);
        using var middle = kit.At(0, .11f, .07f);
        kit.Ball(.18f, .17f, .19f, fur, 2, smooth: true);
        using (kit.At(0, -.05f, .14f)) kit.Ball(.09f, .07f, .07f, Palette.White, 1, smooth: true);
        using (kit.At(0, -.01f, .2f)) kit.Ball(.028f, .02f, .02f, 0xF08A8A, 1, smooth: true);
        Animals.Eyes(kit, .115f, .045f, .115f, .042f);
        foreach (int side in Solids.Sides)
            using (kit.Part(side > 0 ? "earLeft" : "earRight", side * .07f, .13f, -.03f))
            {
                using (kit.At(side * .03f, .17f, -.02f, 0, -6, side * -9)) kit.Ball(.055f, .21f, .03f, fur, 2, smooth: true);
                // The pink ball is shallower than the one of fur but sits .025 further forward, so
                // it shows only at the front of the ear.
                using (kit.At(side * .03f, .17f, .005f, 0, -6, side * -9)) kit.Ball(.032f, .16f, .02f, Palette.Pink, 1, smooth: true);
            }
    }

    /// <summary>The movements of a rabbit. "jump" is a single hop, which starts and ends on the ground.</summary>
    public static IReadOnlyList<Movement> Hopping { get; } =
    [
        new("idle", 3, (pose, time) =>
        {
            // All waves complete whole cycles in the three seconds, here four breaths and one look
            // around, so the loop closes without a jerk.
            float breath = MathF.Sin(time * MathF.Tau * 4), look = MathF.Sin(time * MathF.Tau);
            Sit(pose);
            pose.Set("torso", stretch: 1 + breath * .015f);
            // Rounding makes the head rest at -24, 0 or 24 degrees instead of swaying: it turns
            // once look exceeds about .38 in either direction. It is lowered only in the second
            // half, while look is negative.
            pose.Set("head", yaw: MathF.Round(look * 1.3f) * 24, pitch: MathF.Max(0, -look) * 22);
            pose.Set("earLeft", roll: MathF.Max(0, MathF.Sin(time * MathF.Tau * 3)) * 12);
        }),
        new("jump", .5f, (pose, time) =>
        {
            // lift goes from 0 to 1 and back, while lean falls from 1 to -1. The torso thus
            // pitches from -20 degrees at take-off to 20 at landing.
            float lift = MathF.Sin(time * MathF.PI), lean = MathF.Cos(time * MathF.PI);
            Sit(pose);
            pose.Set("torso", up: lift * .26f, pitch: -lean * 20, stretch: 1 + lift * .08f);
            foreach (string foot in (string[])["footLeft", "footRight"]) pose.Set(foot, up: lift * .2f, forward: -lift * .08f, pitch: lift * 34);
            foreach (string ear in (string[])["earLeft", "earRight"]) pose.Set(ear, pitch: -18 - lift * 30);
        }),
    ];

    /// <summary>
    /// Sets all parts of the rabbit with default values. It has to run first in a movement, which
    /// then sets only the parts that move; "idle", for example, never mentions the feet.
    /// </summary>
    static void Sit(Pose pose)
    {
        foreach (string part in (string[])["footLeft", "footRight", "torso", "head", "earLeft", "earRight"]) pose.Set(part);
    }

    /// <summary>Builds a butterfly, much larger than in reality, so that players can see it.</summary>
    public static void Butterfly(this Kit kit, Paint wings, Paint edge)
    {
        using var kept = kit.Always();
        using var torso = kit.Part("torso", 0, 0, 0);
        kit.Limb(new(0, 0, -.12f), new(0, .02f, .12f), .03f, .035f, Palette.Ink, 6);
        foreach (int side in Solids.Sides)
            using (kit.Part(side > 0 ? "wingLeft" : "wingRight", side * .02f, .02f, 0))
            {
                Wing(kit, side, wings, edge, [new(0, 0, .03f), new(.12f, 0, .25f), new(.32f, 0, .29f), new(.38f, 0, .12f), new(.2f, 0, -.01f)]);
                Wing(kit, side, wings, edge, [new(0, 0, .01f), new(.19f, 0, -.02f), new(.29f, 0, -.13f), new(.21f, 0, -.26f), new(.06f, 0, -.18f)]);
            }
    }

    /// <summary>Builds one wing, with a lighter area in its middle on both sides.</summary>
    static void Wing(Kit kit, int side, Paint paint, Paint edge, Vector3[] outline)
    {
        // Aggregate has no start value here, so the outline needs at least one point.
        Vector3 middle = outline.Aggregate((sum, next) => sum + next) / outline.Length;
        // Shrinks the outline towards its middle and mirrors it for side -1. A size of 1 keeps the
        // outline; with .68, a point at x = .38 around a middle of .204 moves to about .32.
        Vector3[] Drawn(float size, float height) =>
            [.. outline.Select(point => Vector3.Lerp(middle, point, size) with { Y = height }).Select(point => point with { X = point.X * side })];
        kit.Sheet(edge, Drawn(1, 0));
        kit.Sheet(paint, Drawn(.68f, .008f));
        kit.Sheet(paint, Drawn(.68f, -.008f));
    }

    public static IReadOnlyList<Movement> Fluttering { get; } =
    [
        new("idle", .8f, (pose, time) =>
        {
            // The wings beat three times per loop, between -20 and 64 degrees. The right one gets
            // the opposite sign, which mirrors the beat.
            float flap = MathF.Sin(time * MathF.Tau * 3) * 42 + 22;
            pose.Set("torso", up: MathF.Sin(time * MathF.Tau) * .07f);
            pose.Set("wingLeft", roll: flap);
            pose.Set("wingRight", roll: -flap);
        }),
    ];
}
