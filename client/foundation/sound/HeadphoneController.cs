namespace Corvane;

/// <summary>The rotation of the player's head, for headphones that report it. Desktop systems don't, so it stays 0 there.</summary>
public static class HeadphoneController
{
    /// <summary>The balance that makes up for the rotation: -1 plays all sounds on the left, 1 on the right.</summary>
    public static float HeadRotation { get; set; }
}
