/*
 * Assembles story models from simple solids and defines the movements that animate some of them.
 * Each builder starts at the kit's current position, and At or Part shifts it until the using
 * scope ends, so nested coordinates are relative. Builders and movements are linked by part names
 * such as "page" or "pages2", so a name must change in both places. The movements are functions of
 * time that repeat when time grows by 1, which lets them loop.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds objects for the scenarios of the story and for the tales.</summary>
static class StoryProps
{
    /// <summary>Builds a paper lantern on a small raft.</summary>
    public static void FloatingLantern(this Kit kit)
    {
        kit.Box(.5f, .07f, .5f, Palette.WoodLight, .02f);
        using var _ = kit.At(0, .07f, 0);
        kit.Box(.3f, .4f, .3f, 0xFFD27A, .03f);
        foreach (var (x, z) in new[] { (-1, -1), (-1, 1), (1, -1), (1, 1) })
            using (kit.At(x * .15f, 0, z * .15f)) kit.Box(.035f, .43f, .035f, Palette.Wood, 0);
        using (kit.At(0, .41f, 0)) kit.Box(.34f, .035f, .34f, Palette.Wood, .01f);
    }

    /// <summary>Builds an old, half-open trunk with letters in it.</summary>
    public static void SeaChest(this Kit kit)
    {
        kit.Box(.95f, .42f, .58f, 0x8A5A3A, .03f);
        foreach (float x in new[] { -.34f, .34f })
            using (kit.At(x, 0, 0)) kit.Box(.1f, .44f, .61f, Palette.Iron, .01f);
        using (kit.At(0, .2f, .3f)) kit.Box(.14f, .16f, .04f, Palette.Wheat, .01f);
        // The letters in the trunk stand in a row, like index cards.
        for (int i = 0; i < 7; i++)
            using (kit.At(-.3f + i * .1f, .34f, .02f + i % 2 * .05f, 76 + i * 5))
                kit.Box(.34f, .2f + i % 3 * .03f, .02f, i % 3 == 1 ? 0xFBE8C4 : Palette.White, 0);
        // The lid has to turn about its back edge. The outer step moves to that edge, at z = -.29,
        // and tilts; the inner one then goes half the depth forwards along the tilted lid.
        // Combined into one step, the lid would turn about its middle.
        using (kit.At(0, .42f, -.29f, 0, -58))
        using (kit.At(0, 0, .29f))
        {
            kit.Box(.97f, .12f, .6f, 0x9C6A45, .04f);
            foreach (float x in new[] { -.34f, .34f })
                using (kit.At(x, 0, 0)) kit.Box(.1f, .135f, .62f, Palette.Iron, .01f);
        }
    }

    /// <summary>The movement of a boat on the water.</summary>
    public static Movement Floating { get; } = new("float", 4, (pose, time) =>
    {
        // Pitch follows the cosine and roll the sine, so the tilt circles: at time 0 the boat is
        // only pitched, by 2.5 degrees, and at .25 only rolled, by 5.
        float wave = MathF.Sin(time * MathF.Tau);
        pose.Set("boat", pitch: 2.5f * MathF.Cos(time * MathF.Tau), roll: 5 * wave, up: .05f * MathF.Sin(time * MathF.Tau * 2));
    });

    /// <summary>Builds a duckling.</summary>
    /// <param name="name">The name of the duckling's part, which lets each duckling move separately.</param>
    public static void Duckling(this Kit kit, string name, float x = 0, float z = 0)
    {
        // The part stays open until the end of the method, so feet, body and head move together.
        using var _ = kit.Part(name, x, 0, z);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .1f, .03f, .03f)) kit.Ball(.08f, .03f, .11f, Palette.Orange, 0);
        Paint down = 0xFFDF6E;
        using (kit.At(0, .24f, 0)) kit.Ball(.22f, .2f, .28f, (_, facing) => down * (.96f + .06f * facing.Y), 2, smooth: true);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .2f, .25f, -.03f, 0, 16)) kit.Ball(.05f, .1f, .16f, 0xF2C24E, 1, smooth: true);
        using (kit.At(0, .32f, -.28f, 0, -35)) kit.Ball(.06f, .1f, .06f, 0xF2C24E, 0);
        using var kept = kit.Always();
        using var head = kit.At(0, .53f, .13f);
        kit.Ball(.18f, .18f, .17f, down, 2, smooth: true);
        using (kit.At(0, -.03f, .18f)) kit.Ball(.08f, .03f, .1f, Palette.Orange, 1, smooth: true);
        Animals.Eyes(kit, .105f, .03f, .125f, .032f);
    }

    /// <summary>Builds the reeds that grow in front of a closed gate.</summary>
    public static void GateReeds(this Kit kit)
    {
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[
            (-2.3f, .1f, 1.25f),
            (-1.2f, .25f, 1.1f),
            (-.1f, .15f, .9f),
            (1, .3f, 1.1f),
            (2.2f, .05f, 1.3f)
        ])
            using (kit.At(x, 0, z, scale: size)) kit.Reeds();
    }

    /// <summary>Builds five ducklings in a row.</summary>
    public static void Ducklings(this Kit kit)
    {
        for (int i = 0; i < 5; i++) kit.Duckling($"duckling{i + 1}", i % 2 * .1f - .05f, 1.4f - i * .7f);
    }

    /// <summary>
    /// Returns the movements for a model with this many ducklings. The count must match the part
    /// names: 5 fits Ducklings, and 1 fits a single part named "duckling", without a number.
    /// </summary>
    public static IReadOnlyList<Movement> Waddling(int count) =>
    [
        new("idle", 2, (pose, time) => Waddle(pose, count, time, 0)),
        new("walk", 1, (pose, time) => Waddle(pose, count, time, 1)),
    ];

    /// <summary>Moves all ducklings of a model.</summary>
    /// <param name="haste">0 if the ducklings are standing, 1 if they are walking.</param>
    static void Waddle(Pose pose, int count, float time, float haste)
    {
        for (int i = 0; i < count; i++)
        {
            // Standing gives one swing per cycle and walking two. Both are whole numbers, so the
            // loop closes; a haste of .5 would give 1.5 swings and a jump. Each duckling is .23 of
            // a swing ahead of the previous one, which keeps them out of step.
            float step = MathF.Sin((time * (1 + haste) + i * .23f) * MathF.Tau);
            // Walking raises the roll from 3 to 12 degrees and removes the yaw. The absolute value
            // lifts a duckling on both halves of a swing and never pushes it into the ground.
            pose.Set(count == 1 ? "duckling" : $"duckling{i + 1}",
                roll: step * (3 + 9 * haste),
                yaw: step * 6 * (1 - haste),
                up: haste * .06f * MathF.Abs(step));
        }
    }

    /// <summary>Builds a single written page that floats in the air.</summary>
    public static void FoundPage(this Kit kit)
    {
        using var _ = kit.Part("page", 0, .72f, 0);
        using var turned = kit.At(0, 0, 0, 40, -14, 7);
        // Without its writing, the page would look like a blank sheet at a distance.
        using var kept = kit.Always();
        const int steps = 6;
        for (int i = 0; i < steps; i++)
        {
            // Returns a point on the curved page: up runs from 0 at the lower edge to 1 at the
            // upper one, side from -1 to 1. Neighbouring strips ask for the same points at their
            // shared edge, so no gap opens.
            Vector3 At(float up, float side) => new(side * .46f, (up - .5f) * 1.24f, .12f * MathF.Sin(up * 5.2f));
            float low = i / (float)steps, high = (i + 1f) / steps;
            kit.Sheet(i == steps - 1 ? 0xFFF2CF : 0xFFFDF4, At(low, -1), At(low, 1), At(high, 1), At(high, -1));
            // The first and the last strip of the page are empty. The others have two lines of handwriting.
            if (i is > 0 and < steps - 1)
                for (int line = 0; line < 2; line++)
                {
                    // The lines sit at a quarter and three quarters of the strip's height. Strips
                    // are flat, but At follows the curve, which can lie slightly behind them, so
                    // the writing is moved forwards to stay visible.
                    var middle = At(low + (line + .5f) * .5f / steps, 0) + new Vector3(0, 0, .022f);
                    float length = .2f + (i * 2 + line) % 3 * .08f;
                    kit.Beam(middle - new Vector3(.34f, 0, 0), middle + new Vector3(length - .04f, 0, 0), .01f, .045f,
                        (i + line) % 4 == 0 ? Palette.Red : Palette.Denim);
                }
        }
        using (kit.At(-.3f, .58f, -.02f)) kit.Box(.1f, .2f, .07f, Palette.Teal, .02f);
    }

    public static Movement Fluttering { get; } = new("idle", 3, (pose, time) =>
    {
        float slow = MathF.Sin(time * MathF.Tau);
        pose.Set("page", pitch: 7 * MathF.Cos(time * MathF.Tau), roll: 8 * slow, up: .1f * MathF.Sin(time * MathF.Tau * 2));
    });

    /// <summary>
    /// The number of groups of notes, shared by QuestionTree, which names their parts, and Rustle,
    /// which moves them. The step of 24 degrees in QuestionTree relies on it: 360 / (3 * 5).
    /// </summary>
    const int Strings = 3;

    /// <summary>Builds a tree with questions and answers on notes that hang from its branches.</summary>
    public static void QuestionTree(this Kit kit)
    {
        kit.FruitTree(null, .95f);
        for (int group = 0; group < Strings; group++)
            using (kit.Part($"pages{group + 1}", 0, 1.7f, 0))
                for (int i = 0; i < 5; i++)
                {
                    // A group's notes are 72 degrees apart and the other groups fill the gaps, so
                    // the 15 angles differ. For group 1 and i = 2, turn is 7 * 24 + 8 = 176 and
                    // height is -.1, relative to the part at 1.7.
                    float turn = (group + i * Strings) * 24 + 8, height = -.1f - (group + i) % 3 * .32f;
                    var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
                    float radius = 1.22f + (group + i) % 2 * .12f;
                    // An angle of 0 lies at +x, but a yaw of 0 faces +z, so 90 - turn makes the
                    // note face away from the trunk.
                    using var _ = kit.At(cos * radius, height, sin * radius, 90 - turn);
                    kit.Beam(new(0, 0, 0), new(0, .45f, -.1f), .02f, .02f, Palette.White);
                    using (kit.At(0, -.5f, 0, 0, -5, (i % 3 - 1) * 7, 1.35f))
                    {
                        kit.Box(.34f, .44f, .025f, i % 3 == 1 ? 0xFFE9A8 : 0xFFFDF4, 0);
                        // Rows count upwards. The top one is narrower and shifted by -.04, so its
                        // left edge is at -.12 like the others.
                        for (int line = 0; line < 3; line++)
                            using (kit.At(line == 2 ? -.04f : 0, .09f + line * .11f, .015f))
                                kit.Box(line == 2 ? .16f : .24f, .035f, .01f, (group + line) % 3 == 0 ? Palette.Red : Palette.Denim, 0);
                    }
                }
        using (kit.At(.75f, 0, 1.2f, 32, scale: 1.15f))
        {
            kit.Box(.12f, .9f, .12f, Palette.Wood, .02f);
            using (kit.At(0, .62f, .08f)) kit.Box(.8f, .78f, .1f, Palette.WoodLight, .04f);
            using (kit.At(0, .68f, .14f)) QuestionMark(kit, Palette.White);
        }
    }

    static void QuestionMark(Kit kit, Paint paint)
    {
        ReadOnlySpan<Vector3> line =
        [
            new(-.15f, .46f, 0), new(-.1f, .57f, 0), new(.02f, .6f, 0), new(.14f, .54f, 0),
            new(.15f, .42f, 0), new(.03f, .32f, 0), new(0, .2f, 0)
        ];
        for (int i = 0; i + 1 < line.Length; i++) kit.Limb(line[i], line[i + 1], .05f, .05f, paint, 6);
        using (kit.At(0, .07f, 0)) kit.Ball(.06f, .06f, .05f, paint, 1, smooth: true);
    }

    public static IReadOnlyList<Movement> Rustling { get; } = [Rustle("idle", 5, 3), Rustle("pages", 1.6f, 11)];

    static Movement Rustle(string name, float seconds, float reach) => new(name, seconds, (pose, time) =>
    {
        for (int i = 0; i < Strings; i++)
        {
            // The groups are a third of a cycle apart. Without the cast, the integer division
            // would give 0 for each group.
            float sway = MathF.Sin((time + i / (float)Strings) * MathF.Tau);
            pose.Set($"pages{i + 1}", yaw: reach * sway, up: .006f * reach * MathF.Abs(sway));
        }
    });
}
