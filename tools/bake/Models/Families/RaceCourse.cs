namespace Corvane.Bake.Models;

/// <summary>Builds the plane, the flags and the obstacles of the river race. Their middle is at the origin, and players see them from the front.</summary>
static class RaceCourse
{
    /// <summary>The scale of things to collect, and their rotation about x, in degrees. They lean back to face the camera, which is above them.</summary>
    const float Size = .58f, Lean = -28;

    /// <summary>The number of raindrops below a storm cloud.</summary>
    const int Drops = 6;

    /// <summary>Builds a flag to collect.</summary>
    public static void RaceFlag(this Kit kit, Paint cloth)
    {
        using var _ = kit.At(-.5f, -.95f, .5f, 0, Lean, 7, Size);
        kit.Limb(new(0, 0, 0), new(0, 3.1f, 0), .13f, .11f, Palette.White);
        using (kit.At(0, 3.2f, 0)) kit.Ball(.22f, .22f, .22f, Palette.Wheat, 2, smooth: true);
        using (kit.Part("cloth", .08f, 2.05f, 0))
        {
            kit.Extrude([new(0, -1.05f), new(1.1f, -.46f), new(1.1f, .66f), new(0, .95f)], .12f, cloth, cloth * .85f);
            using (kit.Part("tip", 1.1f, 0, 0)) kit.Extrude([new(-.02f, -.47f), new(1.2f, .2f), new(-.02f, .665f)], .12f, cloth, cloth * .85f);
        }
    }

    /// <summary>Builds a gull, an obstacle that comes from the right.</summary>
    public static void RaceGull(this Kit kit)
    {
        using var large = kit.At(0, -.5f, 0, scale: 1.8f);
        using var whole = kit.Part("gull", 0, .3f, 0);
        using var low = kit.At(0, -.3f, 0);
        kit.Gull();
    }

    public static void RaceCloud(this Kit kit, bool isStormy)
    {
        using var large = kit.At(0, isStormy ? -.5f : -.75f, 0, scale: 1.25f);
        kit.Cloud(isStormy);
        if (!isStormy)
            return;
        for (int i = 0; i < Drops; i++)
            using (kit.Part($"drop{i}", -.95f + i * .38f, .3f, i % 2 * .3f - .1f))
                kit.Limb(new(0, 0, 0), new(-.09f, -.36f, 0), .03f, .05f, 0xF4FCFF, 6);
    }

    /// <summary>Builds bright lines on the water. They make the speed of the plane visible.</summary>
    public static void RaceStreaks(this Kit kit)
    {
        foreach (var (x, z, length, width) in (ReadOnlySpan<(float, float, float, float)>)[
            (0, 0, 1.5f, .085f),
            (1.3f, .45f, .7f, .065f),
            (-1.5f, -.6f, .5f, .055f)
        ])
            kit.Flat([new(x - length, z), new(x, z - width), new(x + length, z), new(x, z + width)], .06f, 0xE4F8FC);
    }

    /// <summary>Builds the coin that doubles the points of flags for a limited time.</summary>
    public static void RaceDoubler(this Kit kit)
    {
        using var coin = kit.Part("coin", 0, 0, 0);
        using var _ = kit.At(0, 0, 0, 0, Lean, scale: Size);
        const int points = 12;
        kit.Extrude(
            [.. Enumerable.Range(0, points * 2)
                .Select(i => (Turn: MathF.SinCos(i * MathF.PI / points), Length: i % 2 == 0 ? 2.15f : 1.8f))
                .Select(point => new Vector2(point.Turn.Sin, point.Turn.Cos) * point.Length)],
            .2f, Palette.WheatLight, Palette.Wheat);
        using (kit.At(0, 0, -.2f, 0, 90)) kit.Lathe([(0, 0), (1.62f, 0), (1.62f, .4f), (0, .4f)], 32, ring => ring == 1 ? 0xF3E3C4 : Palette.White, 30);
        using (kit.At(0, 0, -.26f, 0, 90)) kit.Lathe([(0, 0), (1.36f, 0), (1.36f, .52f), (0, .52f)], 32, (Paint)0xFFA626, 30);
        foreach (int side in Solids.Sides)
            using (kit.At(0, 0, side * .28f, side < 0 ? 180 : 0)) Twice(kit);
    }

    static void Twice(Kit kit)
    {
        foreach (int side in Solids.Sides) kit.Limb(new(-.98f, -.3f * side - .12f, 0), new(-.38f, .3f * side - .12f, 0), .13f, .13f, Palette.White);
        kit.Tube([
            (new(-.06f, .36f, 0), .14f), (new(.1f, .68f, 0), .14f), (new(.48f, .76f, 0), .14f),
            (new(.74f, .46f, 0), .14f), (new(.56f, .06f, 0), .14f), (new(-.04f, -.58f, 0), .14f)
        ], (Paint)Palette.White, facets: 10);
        kit.Limb(new(-.04f, -.6f, 0), new(.8f, -.6f, 0), .14f, .14f, Palette.White, 10);
    }

    /// <summary>Builds the plane, which flies to the right. It shows a small flag while collected flags count twice.</summary>
    public static void RacePlane(this Kit kit)
    {
        using var _ = kit.At(0, 0, 0, scale: 1.1f);
        using var plane = kit.Part("plane", 0, 0, 0);
        using var middle = kit.At(0, -.9f, 0);
        kit.Hydroplane(Palette.Red, Palette.Wheat);
        using (kit.Part("boosterFlag", 0, 1.7f, -1.3f))
        {
            kit.Limb(new(0, 0, 0), new(0, .62f, -.1f), .035f, .035f, Palette.White, 6);
            using (kit.At(0, .42f, -.08f, 90)) kit.Extrude([new(0, -.2f), new(.8f, 0), new(0, .22f)], .06f, 0xFFC21F);
        }
    }

    /// <summary>The movement of a flag, which waves in the wind.</summary>
    public static IReadOnlyList<Movement> Waving { get; } =
    [
        new("idle", 1.2f, (pose, time) =>
        {
            pose.Set("cloth", yaw: 9 * MathF.Sin(time * MathF.Tau));
            pose.Set("tip", yaw: 14 * MathF.Sin(time * MathF.Tau - 1.2f));
        }),
    ];

    /// <summary>The movement of the gull, which beats its wings three times.</summary>
    public static IReadOnlyList<Movement> Crossing { get; } =
    [
        new("idle", 1.8f, (pose, time) =>
        {
            float strength = Math.Clamp(3.2f * MathF.Sin(time * MathF.PI), .15f, 1), beat = MathF.Sin(time * MathF.Tau * 3) * strength;
            pose.Set("gull", yaw: -42, roll: 4 * MathF.Sin(time * MathF.Tau), up: -.1f * beat);
            pose.Set("torso");
            pose.Set("head");
            pose.Set("wingLeft", roll: 8 + beat * 30);
            pose.Set("wingRight", roll: -8 - beat * 30);
        }),
    ];

    /// <summary>The movement of a storm cloud, with flashes and rain.</summary>
    public static IReadOnlyList<Movement> Thundering { get; } =
    [
        new("idle", 1.6f, (pose, time) =>
        {
            // A bolt appears at full size, disappears for a moment, and appears again.
            static float Flash(float since) => since % 1 is < .12f or > .2f and < .52f ? 1 : .02f;
            pose.Set("bolt0", size: Flash(time));
            pose.Set("bolt1", size: Flash(time + .5f));
            // Each drop falls three times during the movement. It grows at the start of its fall and shrinks at the end.
            for (int i = 0; i < Drops; i++)
            {
                float fall = (time * 3 + i * .37f) % 1;
                pose.Set($"drop{i}", up: -1.25f * fall, right: -.3f * fall, size: MathF.Min(1, 5 * MathF.Min(fall, 1 - fall)));
            }
        }),
    ];

    /// <summary>The movement of the coin, which turns from side to side.</summary>
    public static IReadOnlyList<Movement> Glinting { get; } =
        [new("idle", 2, (pose, time) => pose.Set("coin", yaw: 32 * MathF.Sin(time * MathF.Tau), up: .12f * MathF.Sin(time * MathF.Tau * 2)))];

    const float Heading = 77, Bank = -20, Landed = -28;

    /// <summary>The movements of the plane: flying, falling after a lost race, and a loop and a landing after a won race.</summary>
    public static IReadOnlyList<Movement> Racing { get; } =
    [
        new("Flight", 2, (pose, time) =>
        {
            float wave = MathF.Sin(time * MathF.Tau);
            Fly(pose, time * 8, pitch: -9 - 3 * MathF.Cos(time * MathF.Tau), bank: Bank + 3 * wave, up: .14f * wave);
        }),
        new("Fall", 1.6f, (pose, time) =>
        {
            // The plane tumbles, hits the water with its floats and bounces.
            float fall = MathF.Min(1, time / .6f), after = MathF.Max(0, time - .6f) / .4f;
            float hop = MathF.Abs(MathF.Sin(after * MathF.PI * 2)) * (1 - after) * .5f;
            Fly(pose, 3 * time * (2 - time),
                pitch: 34 * MathF.Sin(fall * MathF.PI) - 9 * hop,
                bank: Bank * (1 - fall) + 360 * fall * fall * (3 - 2 * fall),
                up: -2.2f * fall * fall + hop,
                right: 1.6f * time * (2 - time));
        }, Loops: false),
        new("Dead_loop", 1.5f, (pose, time) =>
        {
            float turn = time * time * (3 - 2 * time) * MathF.Tau;
            Fly(pose, time * 6, pitch: -turn * 180 / MathF.PI, bank: Bank, up: 2.3f * (1 - MathF.Cos(turn)), right: 2.3f * MathF.Sin(turn));
        }, Loops: false),
        new("Landing", 1.1f, (pose, time) =>
        {
            // The plane turns towards the viewer, and its propeller slows down.
            float progress = time * time * (3 - 2 * time);
            pose.Set("plane", yaw: float.Lerp(Heading, Landed, progress), pitch: -10 * MathF.Sin(time * MathF.PI), roll: Bank * (1 - progress));
            pose.Set("propeller", roll: 360 * 4 * time * (2 - time));
        }, Loops: false),
    ];

    static void Fly(Pose pose, float turns, float pitch, float bank, float up = 0, float right = 0)
    {
        pose.Set("plane", yaw: Heading, pitch: pitch, roll: bank, up: up, right: right);
        pose.Set("propeller", roll: turns * 360);
    }
}
