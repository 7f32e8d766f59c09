namespace Corvane;

/// <summary>A sound with ranges for its volume and pitch, from which random values are chosen each time it is played.</summary>
public class SoundData
{
    public AssetReferenceAudioClip asset = new();
    public float minVolume = 1;
    public float maxVolume = 1;
    public float minPitch = 1;
    public float maxPitch = 1;

    /// <summary>The distance up to which the sound can be heard, in world units.</summary>
    /// <remarks>If the object that plays the sound has its own range, this is the fraction of that range to use, from 0 to 1.</remarks>
    public float distance = 1;

    /// <summary>The time in seconds after which the sound stops, or 0 to play it to its end.</summary>
    public double clipDuration;
}
