namespace Engine.Formats;

/// <summary>A sound without compression.</summary>
/// <param name="Samples">The samples: the first one of each channel, then the second one of each channel, and so on.</param>
/// <param name="Channels">The number of channels, such as 2 for stereo.</param>
/// <param name="Rate">The number of samples per second in each channel.</param>
public sealed record SoundData(short[] Samples, int Channels, int Rate)
{
    public float Seconds => (float)Samples.Length / Channels / Rate;
}
