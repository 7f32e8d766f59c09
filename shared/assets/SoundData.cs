namespace Corvane;

/// <summary>One sound: each play draws its volume and pitch from the ranges.</summary>
public class SoundData
{
    public AssetReferenceAudioClip asset = new();
    public float minVolume = 1;
    public float maxVolume = 1;
    public float minPitch = 1;
    public float maxPitch = 1;

    /// <summary>How far the sound carries; emitters that stay in a scene take it as a share of their own range.</summary>
    public float distance = 1;

    /// <summary>Ends the sound after that many seconds; 0 plays it to its end.</summary>
    public double clipDuration;
}
