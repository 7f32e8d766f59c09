namespace Corvane.Bake.Models;

/// <summary>Builds the toy balloons above an order that is being delivered, which make it easy to notice. A farm cell is 1.65 units wide.</summary>
static class DeliveryBalloons
{
    const string PartName = "balloons";

    /// <summary>The movements of the balloons: in still air, during a ride, and while the order is handed over.</summary>
    public static IReadOnlyList<Movement> Swaying { get; } =
    [
        new("idle", 2.4f, (pose, time) => pose.Set(PartName, pitch: 2 * MathF.Sin(time * MathF.Tau), roll: 4 * MathF.Sin(time * MathF.Tau + 1))),
        new("motorun_idle", 1.6f, (pose, time) =>
            pose.Set(PartName, pitch: -14 + 5 * MathF.Sin(time * MathF.Tau), roll: 6 * MathF.Sin(time * MathF.Tau + 1))),
        new("Delivering", 2, (pose, time) =>
        {
            // The balloons turn around once. Their swaying grows until the middle of the movement, and then fades away.
            float strength = MathF.Sin(time * MathF.PI);
            pose.Set(PartName,
                yaw: 360 * time * time * (3 - 2 * time),
                roll: 16 * strength * MathF.Sin(time * MathF.Tau * 3),
                stretch: 1 + .18f * strength * MathF.Abs(MathF.Sin(time * MathF.Tau * 2)));
        }),
    ];

    /// <summary>Builds three balloons that are tied to an order. The order stands on the current position.</summary>
    public static void Balloons(this Kit kit)
    {
        using var _ = kit.Part(PartName, 0, 0, 0);
        Balloon(-.2f, .05f, 1.05f, Palette.Red);
        Balloon(.2f, 0, 1.2f, Palette.Wheat);
        Balloon(0, -.16f, 1.42f, Palette.Blue);

        void Balloon(float x, float z, float stringEnd, Paint paint)
        {
            kit.Limb(new(0, .3f, 0), new(x, stringEnd, z), .012f, .012f, Palette.White, 4);
            using (kit.At(x, stringEnd + .18f, z)) kit.Ball(.17f, .21f, .17f, paint, 2, smooth: true);
        }
    }
}
