/*
 * Models a head as a ball reshaped by Press, then attaches the features to its front. Face answers
 * where the skin lies at a given x and y, so it must use the same Size and Press as the ball, or
 * features would float or sink. Head runs the sequence: ball, ears, Features, hair, hat. Flat
 * features are stacked by their lift, the distance from the skin, and a larger lift covers a
 * smaller one. The caller must first move the kit to the middle of the head.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds the heads of figures, around the current position.</summary>
static class FigureHeads
{
    /// <summary>The colour of lines in the face. It is darker than <see cref="Palette.Ink"/>, because the large eyes must stand out on every skin.</summary>
    const int Ink = 0x2A1E22;

    /// <summary>
    /// These are the radii of the ball, so the head is twice as wide, high and deep.
    /// </summary>
    static readonly Vector3 Size = new(.415f, .39f, .385f);

    /// <summary>Moves a point of the round head, so that the face gets full cheeks and a small chin.</summary>
    static Vector3 Press(Vector3 at)
    {
        // Both values depend on the height in a ball of radius 1. Cheeks peaks at -.3, where x
        // grows by 5.5 %; chin starts below -.62 and reaches .38 at the bottom, where x shrinks by
        // about 11 %. Y stays unchanged, which Face relies on.
        float cheeks = MathF.Exp(-MathF.Pow((at.Y + .3f) / .36f, 2)), chin = MathF.Max(0, -at.Y - .62f);
        return new(at.X * (1 + .055f * cheeks - .3f * chin), at.Y, at.Z * (1 + .02f * cheeks + .1f * chin));
    }

    /// <summary>
    /// Press has no direct inverse here, so the loop guesses a point on the ball, presses it and
    /// corrects the guess by the error. Only x needs this, as y is right from the start. For x = .2
    /// at the cheeks, the first pass gives .211 and the second .1994.
    /// </summary>
    static readonly Skin Face = new(position =>
    {
        var on = new Vector3(position / new Vector2(Size.X, Size.Y), 0);
        var at = Vector3.Zero;
        for (int i = 0; i < 6; i++)
        {
            // The lower limit keeps z at .1 or more, so a position outside the outline still gives
            // a point instead of NaN.
            on.Z = MathF.Sqrt(MathF.Max(.01f, 1 - on.X * on.X - on.Y * on.Y));
            at = Press(on) * Size;
            on += new Vector3((position.X - at.X) / Size.X, (position.Y - at.Y) / Size.Y, 0);
        }
        // The normal is that of the plain ellipsoid; the small bend from Press is ignored.
        return (at, Vector3.Normalize(at / (Size * Size)));
    });

    public static void Head(Kit kit, PersonLook look)
    {
        kit.Ball(Size.X, Size.Y, Size.Z, (_, _) => look.Skin, 5, smooth: true, press: Press);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .41f, -.045f, .01f, side * -14))
            {
                kit.Ball(.055f, .088f, .062f, look.Skin * .98f, 3, smooth: true);
                using (kit.At(side * .016f, 0, .036f)) kit.Ball(.034f, .056f, .03f, look.Skin.Mix(0xC9573F, .3f), 3, smooth: true);
            }
        Features(kit, look);
        FigureHair.Hair(kit, look, Face);
        FigureHats.Hat(kit, look);
    }

    static void Features(Kit kit, PersonLook look)
    {
        var mood = look.Mood;
        foreach (int side in Solids.Sides)
        {
            Blush(kit, look, side);
            // A winking person closes the right eye.
            bool isShut = mood.Eyes == Eyes.Merry || mood.Eyes == Eyes.Winking && side < 0;
            // Merry shuts both eyes. The line is an arch, from -.02 at its ends to .042 in the
            // middle.
            if (isShut)
                Stroke(kit, (side * .162f, -.02f, 0), .142f, across => .062f * (1 - across * across) - .02f, .0125f, Ink, .004f);
            else
                Eye(kit, look, side);
            Brow(kit, look, side);
        }
        // The depth comes from Face, so the nose follows the head if Size or Press changes.
        using (kit.At(0, -.073f, Face.At(0, -.073f).Z + .01f)) kit.Ball(.04f, .033f, .034f, look.Skin.Mix(0xE0704F, .2f), 3, smooth: true);
        bool hasHair = look.HasMoustache || look.HasBeard;
        DrawMouth(kit, mood.Mouth, hasHair ? -.2f : -.172f, hasHair ? .82f : 1);
        if (look.HasGlasses)
            Glasses(kit, look);
    }

    static void Blush(Kit kit, PersonLook look, int side)
    {
        kit.Spot(Face, side * .262f, -.125f, .15f, .1f, .0015f, at =>
        {
            // Far is the squared distance from the middle of the spot: 0 there and 1 at the rim.
            // The blush thus fades into plain skin without a visible edge.
            float up = (at.Y - .5f) * 2, far = at.X * at.X + up * up * (1 - at.X * at.X);
            return look.Skin.Mix(0xF0594A, .42f * (1 - far));
        });
        if (look.HasFreckles)
            foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(.2f, -.095f), (.245f, -.115f), (.285f, -.09f), (.225f, -.14f), (.275f, -.145f)])
                kit.Spot(Face, side * x, y, .017f, .017f, .003f, look.Skin.Mix(0xA5532A, .6f));
    }

    /// <summary>
    /// The lifts set the layers: outline .003, iris .0045, pupil .006, lid .0075, lashes .0085,
    /// highlights .011. Keep this order when changing one.
    /// </summary>
    static void Eye(Kit kit, PersonLook look, int side)
    {
        bool isWide = look.Mood.Eyes == Eyes.Wide, isCalm = look.Mood.Eyes == Eyes.Calm;
        float x = side * .16f, y = -.008f, width = isWide ? .128f : .12f, height = isWide ? .19f : .172f;
        kit.Spot(Face, x, y, width, height, .003f, Ink);
        // The iris has its full colour up to a height share of .075 and fades to Ink at .7, which
        // darkens it under the lashes.
        kit.Spot(Face, x, y - .008f, width * .8f, height * .8f, .0045f, at => ((Paint)Ink).Mix(look.Eyes, Math.Clamp(1.12f - at.Y * 1.6f, 0, 1)));
        kit.Spot(Face, x, y + .004f, width * .42f, height * .44f, .006f, Ink);
        float lid = isCalm ? height * .16f : height / 2;
        // Min keeps the lid's lower line at least .002 below its upper one, so the patch can't
        // turn inside out near the corners.
        if (isCalm)
            kit.Patch(Face, (x, y, 0), width * 1.06f,
                across => MathF.Min(lid + .014f * (1 - across * across), height / 2 * Skins.Round(across) + .004f),
                across => height / 2 * Skins.Round(across) + .006f,
                .0075f, look.Skin * .95f);
        // These are the upper lashes.
        kit.Patch(Face, (x, y, 0), width * 1.1f,
            across => isCalm ? lid + .012f * (1 - across * across) - .004f : height / 2 * Skins.Round(across) - .012f,
            across => isCalm ? lid + .012f * (1 - across * across) + .012f : height / 2 * Skins.Round(across) + .008f * Skins.Round(across), .0085f, Ink);
        if (look.HasLashes)
            for (int i = 0; i < 2; i++)
                kit.Line(Face, [
                    (x + side * (.046f + i * .012f), y + (isCalm ? lid : .056f - i * .03f), .0085f),
                    (x + side * (.08f + i * .008f), y + (isCalm ? lid + .016f : .084f - i * .034f), .004f)
                ], Ink, .006f);
        // The light comes from the left, so both eyes have their highlight on the same side.
        float down = isCalm ? -.03f : 0;
        // Highlights lie above the lid, so a calm eye must lower this one: its top moves from .066
        // to .036 above the middle, just below the lid's edge.
        kit.Spot(Face, x - .019f, y + .04f + down, .044f, .052f, .011f, 0xFFFFFF, 14);
        kit.Spot(Face, x + .022f, y - .036f, .02f, .023f, .011f, 0xFFFFFF);
    }

    static void Brow(Kit kit, PersonLook look, int side)
    {
        var mood = look.Mood;
        var paint = look.Hair.R + look.Hair.G + look.Hair.B > 2.2f ? look.Hair * .8f : look.Hair * .78f;
        float one = mood.Mouth == Mouth.Smirk && side > 0 ? .035f : 0;
        // Multiplying by side mirrors the slope and the taper. The brow's thickness factor is 1.3
        // at the nose and .7 at the outer end. Frown turns the brow from its resting -6 degrees,
        // which .25 brings level.
        kit.Patch(Face, (side * .168f, .128f + mood.Brows * .034f + one, side * (-6 + mood.Frown * 24)), .135f,
            across => .022f * (1 - across * across) - .0155f * MathF.Sqrt(Skins.Round(across)) * (1 - .3f * across * side),
            across => .022f * (1 - across * across) + .0155f * MathF.Sqrt(Skins.Round(across)) * (1 - .3f * across * side), .014f, paint, .012f);
    }

    /// <summary>Adds a drawn line that becomes thinner towards its ends.</summary>
    static void Stroke(Kit kit, (float X, float Y, float Turn) position, float width, Func<float, float> line, float thickness, Paint paint, float lift) =>
        kit.Patch(Face, position, width,
            across => line(across) - thickness * MathF.Sqrt(Skins.Round(across)),
            across => line(across) + thickness * MathF.Sqrt(Skins.Round(across)),
            lift, paint);

    static void DrawMouth(Kit kit, Mouth mouth, float y, float size)
    {
        const int lips = 0x8F3B33, inside = 0x76262B, tongue = 0xF0807A, teeth = 0xFFFDF8;
        switch (mouth)
        {
            case Mouth.Smile:
                Stroke(kit, (0, y, 0), .19f * size, across => .05f * across * across - .026f, .0105f, lips, .004f);
                break;
            case Mouth.Smirk:
                Stroke(kit, (.022f, y, 8), .17f * size, across => .034f * across * across - .016f, .0105f, lips, .004f);
                break;
            case Mouth.Grin:
                Open(.205f, .075f, .06f);
                break;
            case Mouth.Talk:
                Open(.13f, .085f, .02f);
                break;
            default:
                Open(.205f, .122f, .03f);
                break;
        }

        void Open(float width, float depth, float bite)
        {
            (width, depth, bite) = (width * size, depth * size, bite * size);
            float High(float across) => .022f * across * across;
            float Low(float across) => High(across) - depth * MathF.Pow(Skins.Round(across), .8f);
            kit.Patch(Face, (0, y + .022f, 0), width + .016f, across => Low(across) - .008f, across => High(across) + .008f, .003f, lips);
            kit.Patch(Face, (0, y + .022f, 0), width, Low, High, .0045f, inside);
            // This patch is narrower than the mouth, so across is scaled by .6 to read the mouth's
            // lines at the same place. Max keeps the tongue's upper line from falling below its
            // lower one.
            kit.Patch(Face, (0, y + .022f, 0), width * .6f,
                across => Low(across * .6f) + .004f,
                across => MathF.Max(Low(across * .6f) + .004f, -depth * (.62f + .38f * across * across)),
                .006f, tongue);
            // Near the corners the mouth is shallower than the bite, and Max ends the teeth at the
            // lower lip there.
            kit.Patch(Face, (0, y + .022f, 0), width * .92f,
                across => MathF.Max(Low(across * .92f), High(across * .92f) - bite),
                across => High(across * .92f),
                .0075f, teeth);
        }
    }

    static void Glasses(Kit kit, PersonLook look)
    {
        foreach (int side in Solids.Sides)
        {
            // Seventeen points make 16 steps, so the last one meets the first and closes the rim.
            kit.Tube([.. Enumerable.Range(0, 17)
                .Select(i => MathF.SinCos(i * MathF.Tau / 16))
                .Select(turn => (Point(side * .165f + .118f * turn.Cos, -.012f + .112f * turn.Sin), .0105f))
            ], look.Frames, facets: 10);
            kit.Tube([(Point(0, .012f), .0095f), (Point(side * .05f, .004f), .0095f)], look.Frames, facets: 10);
            kit.Tube([(Point(side * .282f, .01f), .0095f), (new(side * .42f, .01f, .12f), .0095f), (new(side * .43f, 0, -.02f), .0095f)],
                look.Frames, facets: 10);
        }
        // The frame curves back with x: .435 in the middle, about .375 at the outer rim, where the
        // temples start.
        static Vector3 Point(float x, float y) => new(x, y, .435f - x * x * .75f);
    }
}
