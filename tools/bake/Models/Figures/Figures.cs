namespace Corvane.Bake.Models;

/// <summary>Builds people for portraits and large pictures. They have fingers, pockets, buttons and a face with an expression.</summary>
/// <remarks>They use the same <see cref="PersonLook"/> as the small people in the town. They face +z, so their left side is at +x.</remarks>
static class Figures
{
    /// <summary>The heights of the joints of an average person, and of the middle of the head.</summary>
    public const float Hips = .54f, Shoulders = 1.01f, Neck = 1.1f, HeadMiddle = 1.5f;

    public static void Figure(this Kit kit, PersonLook look)
    {
        var posture = look.Posture;
        using var size = kit.Scaled(1, look.Height, 1);
        using var turned = kit.At(0, 0, 0, yaw: posture.Turn);
        FigureLegs.Legs(kit, look);

        // The upper body leans from the hips. Everything above them is still built at its height above the ground.
        using var hips = kit.At(0, Hips, 0, pitch: posture.Bow, roll: posture.Lean);
        using var ground = kit.At(0, -Hips, 0);
        Clothes.Torso(kit, look, FigureBody.CreateSkin(look));
        foreach (int side in Solids.Sides)
            FigureArms.Arm(kit, look, side, side > 0 ? posture.Left : posture.Right);
        using (kit.At(0, Neck, .01f, posture.Look.X, posture.Look.Y, posture.Look.Z))
        using (kit.At(0, HeadMiddle - Neck, .02f))
            FigureHeads.Head(kit, look);
    }
}
