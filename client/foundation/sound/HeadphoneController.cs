namespace Corvane;

/// <summary>The rotation of the player's head, for headphones that report it. Desktop systems don't, so it stays 0 there.</summary>
public static class HeadphoneController
{
    /// <summary>The stereo balance that compensates for the rotation of the player's head, from -1 (only left) to 1 (only right).</summary>
    public static float HeadRotation { get; set; }
}
