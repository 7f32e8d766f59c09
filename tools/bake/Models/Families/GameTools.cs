namespace Corvane.Bake.Models;

/// <summary>Builds the tools that work on the boards of mini-games. They are seen from the front, and touch the board at their origin.</summary>
static class GameTools
{
    const int Steel = 0x8FB2C4, SteelDark = 0x6C8FA3, Clods = 5;

    /// <summary>The angle of the tools, in degrees. Their top leans to the right, as if held in a hand.</summary>
    const float Slant = -42;

    public static void DigShovel(this Kit kit)
    {
        using (kit.Part("shovel", 0, 0, 0))
        {
            kit.Extrude([
                new(0, 0), new(.44f, .34f), new(.6f, .8f), new(.6f, 1.2f), new(.46f, 1.34f),
                new(-.46f, 1.34f), new(-.6f, 1.2f), new(-.6f, .8f), new(-.44f, .34f)
            ], .14f, Steel, SteelDark);
            kit.Extrude([new(0, .34f), new(.19f, .7f), new(.14f, 1.32f), new(-.14f, 1.32f), new(-.19f, .7f)], .26f, 0xB5D0DC, Steel);
            kit.Limb(new(0, 1.3f, 0), new(0, 2.36f, 0), .16f, .15f, 0xB5763F);
            using (kit.At(0, 1.2f, 0)) kit.Lathe([(.22f, 0), (.2f, .36f), (0, .36f)], 10, SteelDark, 30);
            foreach (int side in Solids.Sides) kit.Limb(new(0, 2.3f, 0), new(side * .36f, 2.8f, 0), .12f, .12f, Steel, 8);
            kit.Limb(new(-.4f, 2.86f, 0), new(.4f, 2.86f, 0), .15f, .15f, 0xB5763F);
        }
        for (int i = 0; i < Clods; i++)
            using (kit.Part($"clod{i}", 0, .1f, .1f))
                kit.Ball(.26f - i % 3 * .04f, .21f - i % 2 * .04f, .22f, i % 2 == 0 ? Palette.SoilDark : Palette.Soil, 1, .2f);
    }

    public static void Rake(this Kit kit)
    {
        using (kit.Part("rake", 0, 0, 0))
        {
            using (kit.At(0, .5f, 0)) kit.Box(2.1f, .34f, .3f, Steel, .1f);
            for (int i = 0; i < 6; i++) kit.Limb(new(-.85f + i * .34f, .56f, 0), new(-.85f + i * .34f, .06f, 0), .12f, .08f, SteelDark, 8);
            using (kit.At(0, .74f, 0)) kit.Lathe([(.24f, 0), (.2f, .36f), (0, .36f)], 10, SteelDark, 30);
            kit.Limb(new(0, 1, 0), new(0, 2.7f, 0), .15f, .15f, 0xB5763F);
            kit.Limb(new(0, 2.55f, 0), new(0, 3.1f, 0), .19f, .19f, 0xE2574C);
        }
        for (int i = 0; i < Clods; i++)
            using (kit.Part($"glint{i}", 0, .1f, .3f)) kit.Star(.3f - i % 3 * .06f, i % 2 == 0 ? Palette.WheatLight : Palette.White);
    }

    /// <summary>The movements of the shovel: it waits, or digs in, turns and throws out the earth.</summary>
    public static IReadOnlyList<Movement> Digging { get; } =
    [
        new("idle", 1.6f, (pose, time) =>
        {
            pose.Set("shovel", roll: Slant, right: .12f + .05f * MathF.Sin(time * MathF.Tau), up: .12f + .05f * MathF.Sin(time * MathF.Tau));
            Throw(pose, "clod", 0);
        }),
        new("ScoopDig", .8f, (pose, time) =>
        {
            float reach = time < .3f ? .9f - 1.15f * Square(time / .3f) : -.25f + 1.05f * Soft((time - .5f) / .3f);
            float lever = 26 * Soft((time - .3f) / .2f) * (1 - Soft((time - .62f) / .3f));
            pose.Set("shovel", roll: Slant - lever, right: reach * .67f, up: reach * .74f, size: 1 - Soft((time - .84f) / .16f) * .98f);
            Throw(pose, "clod", (time - .5f) / .5f);
        }, Loops: false) { Events = [(.42f, "OnDiggingFinished")] },
    ];

    /// <summary>The movement of the rake: one stroke across a cell, followed by glittering stars.</summary>
    public static IReadOnlyList<Movement> Sweeping { get; } =
    [
        new("Apply", .9f, (pose, time) =>
        {
            float stroke = 1.2f - 2.2f * Soft((time - .14f) / .36f), lift = 1 - Soft(time / .14f) + .8f * Soft((time - .56f) / .3f);
            pose.Set("rake",
                roll: Slant + 10 * Soft((time - .14f) / .36f),
                right: stroke * .7f,
                up: stroke * .5f - .3f + lift * .6f,
                size: MathF.Max(.02f, Soft(time / .1f) - Soft((time - .82f) / .18f)));
            Throw(pose, "glint", (time - .42f) / .58f);
        }, Loops: false),
    ];

    /// <summary>Throws several small parts up and to both sides. They fall and disappear.</summary>
    /// <param name="pose">The pose to change.</param>
    /// <param name="name">The name of the parts, without their number.</param>
    /// <param name="time">The progress of the flight, from 0 to 1. The parts are invisible outside this range.</param>
    static void Throw(Pose pose, string name, float time)
    {
        for (int i = 0; i < Clods; i++)
        {
            float side = (i - (Clods - 1) / 2f) * .62f + .12f;
            pose.Set(name + i,
                roll: time * 200 * (i % 2 == 0 ? 1 : -1),
                right: side * time,
                up: (2.6f + i % 2 * .7f) * time - 3.4f * time * time,
                size: time is > 0 and < 1 ? MathF.Min(1, 4 * (1 - time)) : .02f);
        }
    }

    static float Square(float part) => part * part;

    static float Soft(float part)
    {
        part = Math.Clamp(part, 0, 1);
        return part * part * (3 - 2 * part);
    }
}
