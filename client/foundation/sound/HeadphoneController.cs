namespace Corvane;

/// <summary>For headphones that tell how the head turns: what is heard turns against it. No desktop system passes that on, so nothing turns there.</summary>
public static class HeadphoneController
{
    /// <summary>-1 moves everything to the left ear, 1 to the right.</summary>
    public static float HeadRotation { get; set; }
}
