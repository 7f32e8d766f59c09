namespace Corvane.Bake.Models;

/// <summary>Builds people for portraits and large pictures. They have fingers, pockets, buttons and a face with an expression.</summary>
/// <remarks>They use the same <see cref="PersonLook"/> as the small people in the town. They face +z, so their left side is at +x.</remarks>
static class Figures
{
    public const float Hips = .54f, Shoulders = 1.01f, Neck = 1.1f, HeadMiddle = 1.5f;

    /// <summary>The radius of the body at several heights.</summary>
    static readonly (float Height, float Radius)[] Shape =
        [(.1f, .29f), (.44f, .275f), (.58f, .3f), (.7f, .305f), (.84f, .285f), (.95f, .25f), (1.03f, .195f), (1.08f, .13f), (1.14f, .1f), (1.3f, .095f)];

    public static void Figure(this Kit kit, PersonLook look)
    {
        var posture = look.Posture;
        using var size = kit.Scaled(1, look.Height, 1);
        using var turned = kit.At(0, 0, 0, posture.Turn);
        Clothes.Legs(kit, look);
        using var torso = kit.At(0, Hips, 0, 0, posture.Bow, posture.Lean);
        using var back = kit.At(0, -Hips, 0);
        Clothes.Torso(kit, look, Body(look));
        foreach (int side in Solids.Sides)
            Limb(kit, look, side, side > 0 ? posture.Left : posture.Right);
        using (kit.At(0, Neck, .01f, posture.Look.X, posture.Look.Y, posture.Look.Z))
        using (kit.At(0, HeadMiddle - Neck, .02f))
            FigureHeads.Head(kit, look);
    }

    /// <summary>Returns the surface of the body, for clothes. Its x axis runs around the body from the middle of the front, its y axis upwards.</summary>
    /// <param name="flare">How much the surface widens below the hips, as for a skirt or a coat.</param>
    public static Skin Body(PersonLook look, float flare = 0)
    {
        float Radius(float height)
        {
            int i = 1;
            while (i < Shape.Length - 2 && Shape[i + 1].Height < height) i++;
            var (low, high) = (Shape[i], Shape[i + 1]);
            float t = Math.Clamp((height - low.Height) / (high.Height - low.Height), 0, 1);
            float leave = (high.Radius - Shape[i - 1].Radius) / (high.Height - Shape[i - 1].Height) * (high.Height - low.Height);
            float arrive = i + 2 < Shape.Length ? (Shape[i + 2].Radius - low.Radius) / (Shape[i + 2].Height - low.Height) * (high.Height - low.Height) : 0;
            float t2 = t * t, t3 = t2 * t;
            float radius = low.Radius * (2 * t3 - 3 * t2 + 1) + leave * (t3 - 2 * t2 + t) + high.Radius * (3 * t2 - 2 * t3) + arrive * (t3 - t2);
            // A higher girth affects the belly more than the neck.
            float belly = MathF.Exp(-MathF.Pow((height - .68f) / .24f, 2));
            return radius * (1 + (look.Girth - 1) * (.35f + belly)) + MathF.Max(0, Hips + .08f - height) * flare;
        }
        return new(position =>
        {
            var (sin, cos) = MathF.SinCos(position.X / .3f);
            float radius = Radius(position.Y), slope = (Radius(position.Y + .01f) - Radius(position.Y - .01f)) / .02f;
            return (new(radius * sin, position.Y, radius * .86f * cos), Vector3.Normalize(new(sin * .93f, -slope, cos)));
        });
    }

    static void Limb(Kit kit, PersonLook look, int side, Arm arm)
    {
        Vector3 Mirrored(Vector3 point) => point with { X = point.X * side };
        var shoulder = new Vector3(side * .235f * (1 + (look.Girth - 1) * .5f), Shoulders - .035f, 0);
        Vector3 elbow = shoulder + Mirrored(arm.Elbow), wrist = shoulder + Mirrored(arm.Wrist), inner = shoulder + Mirrored(new(-.07f, .01f, 0));
        var (sleeve, isLong) = Clothes.Sleeve(look);
        kit.Tube([(shoulder, .07f), (elbow, .066f), (wrist, .056f)], look.Skin);
        var end = Vector3.Lerp(elbow, wrist, isLong ? .86f : .22f);
        kit.Tube([(inner, .1f), (shoulder, .108f), (elbow, .094f), (end, isLong ? .084f : .096f)], sleeve);
        var along = Vector3.Normalize(wrist - elbow);
        using (kit.Turned(end, along, Vector3.Normalize(new Vector3(.1f, .2f, 1))))
            kit.Lathe([(.06f, -.035f), (isLong ? .092f : .106f, -.03f), (isLong ? .096f : .11f, .015f), (isLong ? .088f : .1f, .045f), (.05f, .045f)],
                12, Clothes.Cuff(look), 70);
        using (kit.Turned(wrist, Mirrored(arm.Fingers), Mirrored(arm.Palm)))
            Hands.Hand(kit, look.Skin, arm.Grip, -side);
        var hand = wrist + Mirrored(Vector3.Normalize(arm.Fingers)) * .115f + Mirrored(Vector3.Normalize(arm.Palm)) * .045f;
        using (kit.At(hand.X, hand.Y, hand.Z))
            (arm.Holds ?? (side < 0 && arm.Grip is Grip.Fist ? look.Holds : null))?.Invoke(kit);
    }
}
