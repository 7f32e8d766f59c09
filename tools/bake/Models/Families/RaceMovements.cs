namespace Corvane.Bake.Models;

/// <summary>Defines how the plane, the flags and the obstacles of the river race move.</summary>
/// <remarks>
/// Times range from 0 to 1. Angles are in degrees: pitch lowers the front, yaw turns it to the right, and roll tilts the model to the left.
/// The parts are those that <see cref="RaceCourse"/> builds.
/// </remarks>
static class RaceMovements
{
    /// <summary>The directions of the plane's front while it flies and after it has landed, and its tilt while it flies.</summary>
    const float FlyingYaw = 77, LandedYaw = -28, FlyingRoll = -20;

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
            // The wings are almost still at the start and at the end.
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
            for (int i = 0; i < RaceCourse.Drops; i++)
            {
                float fall = (time * 3 + i * .37f) % 1;
                pose.Set($"drop{i}", up: -1.25f * fall, right: -.3f * fall, size: MathF.Min(1, 5 * MathF.Min(fall, 1 - fall)));
            }
        }),
    ];

    /// <summary>The movement of the coin, which turns from side to side.</summary>
    public static IReadOnlyList<Movement> Glinting { get; } =
        [new("idle", 2, (pose, time) => pose.Set("coin", yaw: 32 * MathF.Sin(time * MathF.Tau), up: .12f * MathF.Sin(time * MathF.Tau * 2)))];

    /// <summary>The movements of the plane: flying, falling after a lost race, and a loop and a landing after a won race.</summary>
    public static IReadOnlyList<Movement> Racing { get; } =
    [
        new("Flight", 2, (pose, time) =>
        {
            float wave = MathF.Sin(time * MathF.Tau);
            Fly(pose, time * 8, pitch: -9 - 3 * MathF.Cos(time * MathF.Tau), roll: FlyingRoll + 3 * wave, up: .14f * wave);
        }),
        new("Fall", 1.6f, Fall, Loops: false),
        new("Dead_loop", 1.5f, (pose, time) =>
        {
            const float radius = 2.3f;
            float turn = Smooth(time) * MathF.Tau;
            Fly(pose, time * 6, pitch: -turn * 180 / MathF.PI, roll: FlyingRoll, up: radius * (1 - MathF.Cos(turn)), right: radius * MathF.Sin(turn));
        }, Loops: false),
        new("Landing", 1.1f, (pose, time) =>
        {
            // The plane turns towards the viewer, and its propeller slows down.
            float progress = Smooth(time);
            pose.Set("plane", yaw: float.Lerp(FlyingYaw, LandedYaw, progress), pitch: -10 * MathF.Sin(time * MathF.PI), roll: FlyingRoll * (1 - progress));
            pose.Set("propeller", roll: 360 * 4 * time * (2 - time));
        }, Loops: false),
    ];

    /// <summary>Lets the plane tumble, hit the water with its floats, and bounce.</summary>
    static void Fall(Pose pose, float time)
    {
        // The time at which the plane hits the water.
        const float impact = .6f;
        float fall = MathF.Min(1, time / impact), after = MathF.Max(0, time - impact) / .4f;
        float bounce = MathF.Abs(MathF.Sin(after * MathF.PI * 2)) * (1 - after) * .5f;
        Fly(pose, 3 * time * (2 - time),
            pitch: 34 * MathF.Sin(fall * MathF.PI) - 9 * bounce,
            roll: FlyingRoll * (1 - fall) + Smooth(fall, to: 360),
            up: -2.2f * fall * fall + bounce,
            right: 1.6f * time * (2 - time));
    }

    /// <summary>Sets the pose of the plane while it is in the air.</summary>
    /// <param name="turns">How many times the propeller has turned.</param>
    static void Fly(Pose pose, float turns, float pitch, float roll, float up = 0, float right = 0)
    {
        pose.Set("plane", yaw: FlyingYaw, pitch: pitch, roll: roll, up: up, right: right);
        pose.Set("propeller", roll: turns * 360);
    }

    /// <summary>Returns a value that rises from 0, slowly at the start and at the end.</summary>
    /// <param name="time">The time, from 0 to 1.</param>
    /// <param name="to">The value at the end.</param>
    static float Smooth(float time, float to = 1) => to * time * time * (3 - 2 * time);
}
