namespace Corvane;

/// <summary>A sound. Each time it is played, its volume and pitch are chosen at random within the limits.</summary>
public class SoundData
{
    public AssetReferenceAudioClip asset = new();
    public float minVolume = 1;
    public float maxVolume = 1;
    public float minPitch = 1;
    public float maxPitch = 1;

    /// <summary>
    /// The distance up to which the sound can be heard, in world units. For sounds that belong to a scene, a fraction
    /// of their own range.
    /// </summary>
    public float distance = 1;

    /// <summary>The time in seconds after which the sound stops, or 0 to play it to its end.</summary>
    public double clipDuration;
}
