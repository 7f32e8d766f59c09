namespace Corvane.Bake.Models;

/// <summary>Defines how the parts of buildings move, such as doors and sails. Also builds some of these parts, such as smoke.</summary>
static class Mechanics
{
    public static Movement Sails => new("work", 8, (pose, time) => pose.Set("sails", roll: -360 * time));

    // These "tap" movements play once when the player clicks a building in the town: its parts move and return.

    public static Movement Door => Tap(1.2f, (pose, swing) => pose.Set("door", yaw: 78 * swing));

    public static Movement BarnDoors => Tap(1.2f, (pose, swing) =>
    {
        pose.Set("leftDoor", yaw: -70 * swing);
        pose.Set("rightDoor", yaw: 70 * swing);
    });

    public static Movement Dome => Tap(1.6f, (pose, swing) => pose.Set("dome", yaw: 50 * swing));

    /// <summary>The movements of the port's crane: it turns when the player clicks the port, and swings to and fro while a ship is there.</summary>
    public static IReadOnlyList<Movement> Crane { get; } =
    [
        Tap(1.6f, (pose, swing) => pose.Set("crane", yaw: -35 * swing)),
        new("work", 12, (pose, time) =>
        {
            float progress = Math.Clamp(1.5f - MathF.Abs(4 * time - 2), 0, 1);
            pose.Set("crane", yaw: -42 * progress * progress * (3 - 2 * progress));
        }),
    ];

    public const string WatcherPart = "watcher";

    /// <summary>The duration of the movement in which the eyes look to both sides and blink three times, in seconds.</summary>
    const float WatchTime = 5;

    /// <summary>The movements of the eyes behind a window. "idle" hides the eyes, "Idle_with_Eyes" makes them look around.</summary>
    public static IReadOnlyList<Movement> Watching { get; } =
    [
        new("idle", 1, (pose, _) => pose.Set(WatcherPart, size: .001f)),
        new("Idle_with_Eyes", WatchTime, (pose, time) =>
        {
            bool isBlinking = time is > .18f and < .21f or > .68f and < .71f or > .74f and < .77f;
            pose.Set(WatcherPart, size: isBlinking ? .001f : 1);
            // The eyes stay on each side for a moment, and move quickly in between.
            pose.Set("pupils", right: .03f * Math.Clamp(6 * MathF.Sin(time * MathF.Tau), -1, 1));
        }),
    ];

    /// <summary>Builds two eyes in a dark window. The current position must be the bottom of the window.</summary>
    public static void Watcher(this Kit kit)
    {
        using var _ = kit.Part(WatcherPart, 0, .32f, .085f);
        // The room behind the eyes is dark.
        using (kit.At(0, -.24f, -.005f)) kit.Box(.58f, .6f, .006f, 0x35476B, 0);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .14f, 0, 0)) kit.Ball(.1f, .125f, .02f, 0xFFF2B8, 2, smooth: true);
        using var pupils = kit.Part("pupils", 0, 0, .018f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .14f, 0, 0)) kit.Ball(.05f, .07f, .012f, 0x2B2140, 1, smooth: true);
    }

    public static Movement WindSock => Tap(1, (pose, swing) => pose.Set("windSock", yaw: 60 * swing));

    public static Movement Notes => Tap(.6f, (pose, swing) => pose.Set("notes", pitch: -22 * swing));

    public static Movement Awnings => Tap(.7f, (pose, swing) =>
    {
        foreach (int stall in (ReadOnlySpan<int>)[0, 2, 3])
            pose.Set($"awning{stall}", pitch: -12 * swing);
    });

    public static Movement Lids => Tap(.9f, (pose, swing) =>
    {
        for (int bin = 0; bin < 3; bin++)
            pose.Set($"lid{bin}", pitch: -55 * swing);
    });

    const int Puffs = 3;

    /// <summary>The time that a puff of smoke needs to rise and disappear, in seconds.</summary>
    const float SmokeTime = 3;

    /// <summary>The rotation at which an object faces the camera exactly, in degrees.</summary>
    const float CameraTurn = 45;

    /// <summary>Creates the movement that a building in the town plays when it is clicked.</summary>
    /// <param name="seconds">The duration, until the parts have returned.</param>
    /// <param name="move">Sets the pose. Its second argument is how far the parts have moved, from 0 to 1.</param>
    static Movement Tap(float seconds, Action<Pose, float> move) => new("tap", seconds, (pose, time) =>
    {
        float progress = MathF.Min(1, 3 * MathF.Min(time, 1 - time));
        move(pose, progress * progress * (3 - 2 * progress));
    }, Loops: false);

    /// <summary>Builds white puffs of smoke above a chimney. Each is a part, so that it can rise.</summary>
    /// <param name="kit">The kit. The current position must be the top of the chimney.</param>
    /// <param name="detail">How round the puffs are: each step multiplies the number of facets by four.</param>
    public static void Smoke(this Kit kit, int detail = 1)
    {
        for (int i = 0; i < Puffs; i++)
            using (kit.Part($"smoke{i + 1}", i * .16f, i * .32f, 0))
                kit.Ball(.16f + i * .06f, .14f + i * .05f, .16f + i * .06f, Palette.White, detail, .08f, smooth: true);
    }

    /// <summary>The movements of a workshop.</summary>
    /// <remarks><c>work</c> shows smoke, a turning wheel and a lit window. <c>airing</c> also opens the door. <c>idle</c> hides smoke and light.</remarks>
    public static IReadOnlyList<Movement> Working { get; } =
    [
        new("work", SmokeTime, Work),
        new("airing", SmokeTime, (pose, time) =>
        {
            Work(pose, time);
            pose.Set("door", yaw: 74 + 4 * MathF.Sin(time * MathF.Tau));
        }),
        new("idle", 1, (pose, _) =>
        {
            for (int i = 0; i < Puffs; i++) pose.Set($"smoke{i + 1}", size: .001f);
            pose.Set("light", size: .001f);
        }),
    ];

    static void Work(Pose pose, float time)
    {
        Rise(pose, time);
        pose.Set("wheel", pitch: 360 * time);
        pose.Set("light");
    }

    public static Movement Rising { get; } = new("idle", SmokeTime, Rise);

    /// <summary>Moves all puffs of smoke up from the top of the chimney, one after the other.</summary>
    static void Rise(Pose pose, float time)
    {
        for (int i = 0; i < Puffs; i++)
        {
            float progress = (time + i / (float)Puffs) % 1, height = progress * 1.25f;
            pose.Set($"smoke{i + 1}",
                right: height * .5f - i * .16f,
                up: height - i * .32f,
                size: MathF.Sin(progress * MathF.PI) * (.5f + progress) * .3f / (.16f + i * .06f));
        }
    }

    /// <summary>Builds the letters Z that rise above a sleeper, or above a building that isn't working.</summary>
    public static void Snooze(this Kit kit)
    {
        for (int i = 0; i < Puffs; i++)
            using (kit.Part($"letter{i + 1}", 0, 0, 0))
            using (kit.At(0, 0, 0, CameraTurn))
            {
                Vector3 left = new(-.2f, .24f, 0), right = new(.2f, .24f, 0);
                kit.Limb(left, right, .065f, .065f, Palette.White, 6);
                kit.Limb(right, -right, .065f, .065f, Palette.White, 6);
                kit.Limb(-right, -left, .065f, .065f, Palette.White, 6);
            }
    }

    /// <summary>The movement of the letters from <see cref="Snooze"/>, which rise one after the other and grow.</summary>
    public static Movement Snoozing { get; } = new("idle", 4, (pose, time) =>
    {
        for (int i = 0; i < Puffs; i++)
        {
            float progress = (time + i / (float)Puffs) % 1;
            pose.Set($"letter{i + 1}",
                right: progress * .6f,
                forward: progress * -.6f,
                up: progress * 1.8f,
                size: MathF.Max(.001f, MathF.Min(1, MathF.Min(progress, 1 - progress) * 8) * (.45f + progress * .5f)));
        }
    });

    public static void MilkCans(this Kit kit)
    {
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-.25f, 0), (.25f, .12f), (0, -.3f)])
            using (kit.At(x, 0, z))
                kit.Lathe([(.2f, 0), (.22f, .05f), (.22f, .42f), (.12f, .58f), (.12f, .68f), (.17f, .72f), (0, .76f)], 10,
                    ring => ring == 1 ? 0xC9D6E0 : 0xE6EFF5, 50);
    }

    /// <summary>Builds a tall round tank with coloured bands.</summary>
    public static void Tank(this Kit kit, Paint paint, Paint bands)
    {
        kit.Lathe([(.62f, 0), (.62f, .9f), (.62f, 1.1f), (.62f, 2.5f), (.62f, 2.7f), (.62f, 3.3f), (.44f, 3.62f), (0, 3.72f)], 14,
            ring => ring is 1 or 3 ? bands : paint, 40);
        kit.Limb(new(-.3f, 3.4f, .3f), new(-.9f, 2.9f, .7f), .09f, .09f, bands, 7);
    }
}
