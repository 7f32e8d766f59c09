namespace Corvane.Bake.Models;

/// <summary>Builds the sign of the town, with a heart between two letters. A farm cell is 1.65 units wide.</summary>
static class LoveSigns
{
    /// <summary>The height of the stone plate below the letters, and the thickness of the letters.</summary>
    const float PlateHeight = .22f, LetterDepth = .22f;

    /// <summary>Builds an upright heart that faces +z. The current position is near its middle.</summary>
    /// <param name="size">The width of the heart.</param>
    static void Heart(Kit kit, float size, Paint paint)
    {
        const int corners = 24;
        kit.Extrude([.. Enumerable.Range(0, corners).Select(i => OnOutline(i * MathF.Tau / corners))], size * .28f, paint);

        // This is a well-known formula for a heart. The result is 32 units wide before it is scaled.
        Vector2 OnOutline(float angle)
        {
            var (sin, cos) = MathF.SinCos(angle);
            float x = 16 * sin * sin * sin, y = 13 * cos - 5 * MathF.Cos(2 * angle) - 2 * MathF.Cos(3 * angle) - MathF.Cos(4 * angle);
            return new Vector2(x, y) * size / 32;
        }
    }

    /// <summary>Builds a sign that consists of the letter I, a heart and the letter C. It stands on y = 0 and faces +z.</summary>
    public static void LoveSign(this Kit kit)
    {
        const float letterHeight = .95f;
        using (kit.Part(BuriedFinds.Stand, 0, 0, 0)) Plate(kit);
        using (kit.At(-.86f, PlateHeight, 0, yaw: 6)) LetterI(kit, letterHeight);
        using (kit.At(-.06f, .74f, 0)) Heart(kit, .95f, Palette.Red);
        using (kit.At(.84f, PlateHeight, 0, yaw: -6)) kit.Extrude(LetterC(.74f, letterHeight, .18f), LetterDepth, Palette.Teal);
    }

    /// <summary>Builds a stone plate with a flower at each end.</summary>
    static void Plate(Kit kit)
    {
        kit.Box(2.5f, PlateHeight, .7f, Palette.Stone, .05f);
        using (kit.At(-1.1f, .2f, .28f)) kit.Flower(1);
        using (kit.At(1.1f, .2f, .28f)) kit.Flower(3);
    }

    static void LetterI(Kit kit, float height)
    {
        const float serif = .16f;
        kit.Box(.2f, height, LetterDepth, Palette.Wheat, .04f);
        foreach (float y in (ReadOnlySpan<float>)[0, height - serif])
            using (kit.At(0, y, 0)) kit.Box(.46f, serif, LetterDepth, Palette.Wheat, .04f);
    }

    /// <summary>Returns the outline of the letter C, standing on y = 0.</summary>
    /// <param name="stroke">The thickness of the line.</param>
    static Vector2[] LetterC(float width, float height, float stroke)
    {
        // The letter is an oval ring that is open on the right. The opening is given as an angle in radians, measured from the middle of the gap.
        const int steps = 12;
        const float opening = .85f;
        var outside = Enumerable.Range(0, steps + 1).Select(step => OnRing(step, 0));
        var inside = Enumerable.Range(0, steps + 1).Select(step => OnRing(steps - step, stroke));
        return [.. outside, .. inside];

        Vector2 OnRing(int step, float inset)
        {
            var (sin, cos) = MathF.SinCos(opening + step * (MathF.Tau - 2 * opening) / steps);
            return new(cos * (width / 2 - inset), height / 2 + sin * (height / 2 - inset));
        }
    }
}
