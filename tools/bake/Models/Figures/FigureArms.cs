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
        var shoulder = new Vector3(side * .235f * (1 + (look.Girth - 1) * .5f), Figures.Shoulders - .035f, 0);
        Vector3 elbow = shoulder + Mirrored(arm.Elbow), wrist = shoulder + Mirrored(arm.Wrist);
        kit.Tube([(shoulder, .07f), (elbow, .066f), (wrist, .056f)], look.Skin);
        Sleeve(kit, look, [shoulder + Mirrored(new(-.07f, .01f, 0)), shoulder, elbow, wrist]);

        Vector3 fingers = Mirrored(arm.Fingers), palm = Mirrored(arm.Palm);
        using (kit.Turned(wrist, fingers, palm))
            Hands.Hand(kit, look.Skin, arm.Grip, -side);
        var hand = wrist + Vector3.Normalize(fingers) * .115f + Vector3.Normalize(palm) * .045f;
        using (kit.At(hand.X, hand.Y, hand.Z))
            FindHeldObject(look, side, arm)?.Invoke(kit);
    }

    /// <summary>Builds a sleeve with a cuff. A long sleeve ends near the wrist, a short one just below the elbow.</summary>
    /// <param name="joints">The inner end of the shoulder, the shoulder joint, the elbow and the wrist.</param>
    static void Sleeve(Kit kit, PersonLook look, ReadOnlySpan<Vector3> joints)
    {
        var (paint, isLong) = Clothes.Sleeve(look);
        var (elbow, wrist) = (joints[2], joints[3]);
        var end = Vector3.Lerp(elbow, wrist, isLong ? .86f : .22f);
        kit.Tube([(joints[0], .1f), (joints[1], .108f), (elbow, .094f), (end, isLong ? .084f : .096f)], paint);
        Vector3 along = Vector3.Normalize(wrist - elbow), front = Vector3.Normalize(new(.1f, .2f, 1));
        using (kit.Turned(end, along, front))
            kit.Lathe(
                isLong
                    ? [(.06f, -.035f), (.092f, -.03f), (.096f, .015f), (.088f, .045f), (.05f, .045f)]
                    : [(.06f, -.035f), (.106f, -.03f), (.11f, .015f), (.1f, .045f), (.05f, .045f)],
                12, Clothes.Cuff(look), 70);
    }

    /// <summary>Returns what builds the object in the hand, or null if the hand is empty.</summary>
    static Action<Kit>? FindHeldObject(PersonLook look, int side, Arm arm)
    {
        // The object of the pose comes first. A person's own object is only visible in the right fist.
        bool isRightFist = side < 0 && arm.Grip is Grip.Fist;
        return arm.Holds ?? (isRightFist ? look.Holds : null);
    }
}
