namespace Corvane.Bake.Models;

/// <summary>The shape of a hand.</summary>
enum Grip { Relaxed, Open, Flat, Fist, Point, Thumb }

/// <summary>The pose of an arm. Positions are relative to the shoulder, and positive x is away from the body for both arms.</summary>
/// <param name="Fingers">The direction in which the fingers point.</param>
/// <param name="Palm">The direction in which the palm faces.</param>
/// <param name="Grip">The shape of the hand, such as a fist.</param>
readonly record struct Arm(Vector3 Elbow, Vector3 Wrist, Vector3 Fingers, Vector3 Palm, Grip Grip)
{
    /// <summary>Builds an object in the hand. The middle of the hand is at the current position.</summary>
    public Action<Kit>? Holds { get; init; }

    public static readonly Arm
        Hanging = new(new(.11f, -.26f, -.02f), new(.15f, -.49f, .07f), new(.02f, -1, .25f), new(-1, 0, .25f), Grip.Relaxed),
        OnHip = new(new(.25f, -.22f, -.06f), new(.09f, -.4f, .1f), new(-.75f, -.45f, .5f), new(-.3f, -.6f, -.7f), Grip.Relaxed),
        Waving = new(new(.24f, -.08f, .05f), new(.36f, .17f, .1f), new(.22f, 1, 0), new(-.1f, 0, 1), Grip.Open),
        // This arm holds something upright next to the chest.
        Holding = new(new(.16f, -.24f, .02f), new(.2f, -.2f, .27f), new(-.2f, .25f, 1), new(-1, .1f, -.1f), Grip.Fist),
        // This arm presses something flat against the chest.
        Hugging = new(new(.13f, -.26f, .06f), new(-.05f, -.27f, .29f), new(-1, .2f, .1f), new(0, .2f, -1), Grip.Relaxed),
        Explaining = new(new(.18f, -.22f, .08f), new(.26f, .02f, .24f), new(.06f, 1, .1f), new(-.35f, 0, 1), Grip.Point),
        Offering = new(new(.17f, -.22f, .08f), new(.31f, -.14f, .3f), new(.55f, .15f, .8f), new(-.15f, 1, .1f), Grip.Open),
        Cheering = new(new(.24f, -.04f, .04f), new(.32f, .22f, .08f), new(.08f, 1, 0), new(-.15f, 0, 1), Grip.Fist),
        Praising = new(new(.17f, -.24f, .06f), new(.25f, -.09f, .29f), new(-.75f, .1f, .65f), new(-.6f, 0, -.75f), Grip.Thumb),
        Folded = new(new(.13f, -.24f, .1f), new(-.2f, -.2f, .32f), new(-1, .12f, -.15f), new(0, .3f, -1), Grip.Relaxed),
        FoldedOver = new(new(.14f, -.25f, .1f), new(-.18f, -.24f, .36f), new(-1, .18f, -.2f), new(0, .3f, -1), Grip.Relaxed),
        Saluting = new(new(.35f, .02f, .06f), new(.33f, .3f, .25f), new(-.7f, .6f, .12f), new(.2f, -.3f, 1), Grip.Flat),
        Thinking = new(new(.1f, -.25f, .16f), new(-.06f, .02f, .33f), new(-.2f, .8f, -.1f), new(-.2f, .1f, -1), Grip.Relaxed);
}

/// <summary>The pose of a person in a large picture.</summary>
/// <param name="Left">The person's left arm, which is on the right in the picture.</param>
sealed record Posture(Arm Left, Arm Right)
{
    public static readonly Posture Standing = new(Arm.Hanging, Arm.Hanging);

    /// <summary>The rotation of the whole body about the vertical axis, in degrees.</summary>
    public float Turn { get; init; }

    /// <summary>How far the upper body leans to the side, in degrees. <see cref="Bow"/> is the same towards the front.</summary>
    public float Lean { get; init; }
    public float Bow { get; init; }

    /// <summary>The rotation of the head, in degrees: x turns it, y nods, z tilts it to the side.</summary>
    public Vector3 Look { get; init; }
}
