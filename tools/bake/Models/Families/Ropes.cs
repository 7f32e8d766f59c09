namespace Corvane.Bake.Models;

/// <summary>Builds ropes that hang between two points, and coiled ropes.</summary>
static class Ropes
{
    public const int Hemp = 0xE3C08A;

    /// <summary>Builds a hanging rope between two points.</summary>
    /// <param name="sag">How far the middle of the rope hangs down.</param>
    /// <param name="steps">The number of straight pieces.</param>
    public static void HangingRope(this Kit kit, Vector3 from, Vector3 to, float sag, float thickness, int steps)
    {
        Vector3 At(float share) => Vector3.Lerp(from, to, share) - new Vector3(0, sag * 4 * share * (1 - share), 0);
        for (int i = 0; i < steps; i++)
            kit.Beam(At(i / (float)steps), At((i + 1f) / steps), thickness, thickness, Hemp);
    }

    /// <summary>Builds a coiled rope on the ground, 0.7 units wide.</summary>
    public static void RopeCoil(this Kit kit)
    {
        for (int turn = 0; turn < 3; turn++)
        {
            // Upper turns are slightly narrower, and don't lie exactly above the lower ones.
            float narrower = turn * .02f;
            using (kit.At(.015f * turn, turn * .09f, 0))
                kit.Lathe([(.16f, 0), (.33f - narrower, .01f), (.35f - narrower, .05f), (.31f - narrower, .1f), (.16f, .1f)], 9,
                    (Paint)Hemp * (1 - turn % 2 * .08f));
        }
    }
}
