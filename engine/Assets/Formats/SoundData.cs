namespace Engine.Formats;

/// <summary>Recorded sound.</summary>
/// <param name="Samples">One value after the other for each channel, then the next moment.</param>
/// <param name="Rate">Moments a second.</param>
public sealed record SoundData(short[] Samples, int Channels, int Rate)
{
    public float Seconds => (float)Samples.Length / Channels / Rate;
}
