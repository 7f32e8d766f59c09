namespace Corvane.Bake.Models;

/// <summary>Builds the masts, the sails and the flag of trading ships.</summary>
/// <remarks>The water is at y = 0, and the bow points towards +z.</remarks>
static class ShipRigs
{
    /// <summary>The height of the mast's top, and the z position of the mast.</summary>
    const float MastTop = 3.45f, MastZ = .25f;

    /// <summary>The z position of the poles that hold the sails. They touch the front of the mast.</summary>
    public const float PoleZ = MastZ + .06f;

    /// <summary>The height of the large sail's upper edge, where it hangs on a pole.</summary>
    public const float MainSailTop = 2.35f;

    /// <summary>Builds the masts, the sails and the flag.</summary>
    /// <param name="stripes">The colour of every second stripe of the sails. The others are white.</param>
    public static void ShipRig(this Kit kit, Paint stripes, Paint flag)
    {
        // The second mast is the short one that points forwards from the bow.
        kit.Limb(new(0, .5f, MastZ), new(0, MastTop, MastZ), .075f, .05f, Palette.Wood);
        kit.Limb(new(0, 1.25f, 1.5f), new(0, 1.75f, 2.55f), .055f, .035f, Palette.Wood, 7);
        Sail(kit, low: 1.2f, high: MainSailTop, lowHalfWidth: 1.05f, highHalfWidth: .85f, stripes);
        Sail(kit, low: 2.5f, high: 3.15f, lowHalfWidth: .72f, highHalfWidth: .55f, stripes);
        Jib(kit);
        Flag(kit, flag);
    }

    /// <summary>Builds a striped sail in front of the mast, and the poles along its upper and lower edge.</summary>
    /// <param name="low">The height of the lower edge.</param>
    /// <param name="high">The height of the upper edge.</param>
    static void Sail(Kit kit, float low, float high, float lowHalfWidth, float highHalfWidth, Paint stripes)
    {
        const int count = 5;
        var behind = new Vector3(0, (low + high) / 2, -3);
        int start = kit.Soup.Positions.Count;
        for (int stripe = 0; stripe < count; stripe++)
            kit.Surface((u, v) => OnSail((stripe + u) / count, v), stepsU: 2, stepsV: 7,
                (_, _) => stripe % 2 == 0 ? stripes : Palette.White, inside: behind, twoSided: true);
        // The stripes are smoothed together, so that the sail has no edges between them.
        kit.Soup.Smooth(start, 60);
        Pole(high, highHalfWidth + .08f, .045f);
        Pole(low, lowHalfWidth + .08f, .04f);

        // Returns a point on the sail. Both parameters range from 0 to 1: from the left edge to the right one, and from the lower edge to the upper one.
        Vector3 OnSail(float across, float up)
        {
            float halfWidth = lowHalfWidth + (highHalfWidth - lowHalfWidth) * up;
            // The wind pushes the sail forwards, and lifts its lower edge. Both are strongest halfway between left and right.
            float wind = MathF.Sin(across * MathF.PI);
            float forwards = .42f * wind * MathF.Sin((up * .85f + .12f) * MathF.PI), lift = .06f * wind * (1 - up);
            return new((across - .5f) * 2 * halfWidth, low + (high - low) * up + lift, PoleZ + .02f + forwards);
        }

        void Pole(float y, float halfLength, float radius) =>
            kit.Limb(new(-halfLength, y, PoleZ), new(halfLength, y, PoleZ), radius, radius, Palette.WoodDark, 6);
    }

    /// <summary>Builds the triangular sail at the bow. It hangs on a rope, in front of the other sails.</summary>
    static void Jib(Kit kit)
    {
        Vector3 front = new(0, 1.72f, 2.5f), back = new(0, 1.35f, .95f), top = new(0, 2.86f, .88f);
        kit.Limb(front, new(0, MastTop - .15f, MastZ), .015f, .015f, Palette.WoodDark, 4);
        kit.Surface(OnJib, 6, 6, (_, _) => Palette.Cream, inside: new(-5, 1.5f, 1), 60, twoSided: true);

        // Returns a point on the sail. Both parameters range from 0 to 1: from the front corner to the back one, and from the lower edge to the top.
        Vector3 OnJib(float backwards, float up)
        {
            // The middle of the sail is curved to the side.
            float curve = .22f * MathF.Sin(backwards * MathF.PI) * MathF.Sin(up * MathF.PI);
            return Vector3.Lerp(Vector3.Lerp(front, back, backwards), top, up) + new Vector3(curve, 0, 0);
        }
    }

    /// <summary>Builds the flag at the top of the mast. It waves, and becomes narrower towards its end.</summary>
    static void Flag(Kit kit, Paint paint)
    {
        kit.Surface(OnFlag, 6, 1, (_, _) => paint, inside: new(-5, 3, 0), twoSided: true);

        // Returns a point on the flag. Both parameters range from 0 to 1: from the mast to the end, and from the lower edge to the upper one.
        static Vector3 OnFlag(float along, float up)
        {
            float wave = .07f * MathF.Sin(along * 5), narrowing = .12f * along * (up - .5f) * 2;
            return new(wave, MastTop + .3f * up - narrowing, MastZ - .03f - .62f * along);
        }
    }
}
