namespace Corvane.Bake.Models;

/// <summary>Builds the arms of a person, with their sleeves, their hands, and what they hold.</summary>
static class FigureArms
{
    /// <summary>Builds an arm.</summary>
    /// <param name="side">1 for the person's left arm, -1 for the right one.</param>
    /// <param name="arm">The pose of the arm.</param>
    public static void Arm(Kit kit, PersonLook look, int side, Arm arm)
    {
        // Poses are the same for both arms, with positive x away from the body.
        Vector3 Mirrored(Vector3 point) => point with { X = point.X * side };

        // The shoulders grow half as much as the girth.
        float shoulderX = side * .235f * (1 + (look.Girth - 1) * .5f);
        var shoulder = new Vector3(shoulderX, Figures.Shoulders - .035f, 0);
        Vector3 elbow = shoulder + Mirrored(arm.Elbow), wrist = shoulder + Mirrored(arm.Wrist);
        kit.Tube([(shoulder, .07f), (elbow, .066f), (wrist, .056f)], look.Skin);

        // The sleeve begins inside the body, so that no gap appears at the shoulder.
        var sleeveStart = shoulder + Mirrored(new(-.07f, .01f, 0));
        Sleeve(kit, look, sleeveStart, shoulder, elbow, wrist);

        Vector3 fingers = Mirrored(arm.Fingers), palm = Mirrored(arm.Palm);
        // Hands are built with the fingers up and the palm in front. Seen like this, the left thumb is at -x, and the right one at +x.
        using (kit.Turned(wrist, fingers, palm))
            Hands.Hand(kit, look.Skin, arm.Grip, thumb: -side);
        const float alongFingers = .115f, outOfPalm = .045f;
        var hand = wrist + Vector3.Normalize(fingers) * alongFingers + Vector3.Normalize(palm) * outOfPalm;
        using (kit.At(hand.X, hand.Y, hand.Z))
            FindHeldObject(look, side, arm)?.Invoke(kit);
    }

    /// <summary>Builds a sleeve with a cuff. A long sleeve ends near the wrist, a short one just below the elbow.</summary>
    /// <param name="start">The inner end of the sleeve, inside the body.</param>
    static void Sleeve(Kit kit, PersonLook look, Vector3 start, Vector3 shoulder, Vector3 elbow, Vector3 wrist)
    {
        var (paint, isLong) = Clothes.Sleeve(look);
        var end = Vector3.Lerp(elbow, wrist, isLong ? .86f : .22f);
        kit.Tube([(start, .1f), (shoulder, .108f), (elbow, .094f), (end, isLong ? .084f : .096f)], paint);
        // The cuff of a short sleeve is wider, because the arm is thicker at the elbow.
        ReadOnlySpan<(float Radius, float Height)> cuff = isLong
            ? [(.06f, -.035f), (.092f, -.03f), (.096f, .015f), (.088f, .045f), (.05f, .045f)]
            : [(.06f, -.035f), (.106f, -.03f), (.11f, .015f), (.1f, .045f), (.05f, .045f)];
        Vector3 along = Vector3.Normalize(wrist - elbow), front = Vector3.Normalize(new(.1f, .2f, 1));
        using (kit.Turned(end, along, front))
            kit.Lathe(cuff, 12, Clothes.Cuff(look), 70);
    }

    /// <summary>Returns what builds the object in the hand, or null if the hand is empty.</summary>
    static Action<Kit>? FindHeldObject(PersonLook look, int side, Arm arm)
    {
        // The object of the pose comes first. A person's own object is only visible in the right fist.
        bool isRightFist = side < 0 && arm.Grip is Grip.Fist;
        return arm.Holds ?? (isRightFist ? look.Holds : null);
    }
}
