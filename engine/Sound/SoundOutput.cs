namespace Engine;

/// <summary>Settings for the audio device: those that are requested, or those that it really uses (<see cref="SoundMixer.Output"/>).</summary>
/// <remarks>If the rate, the channels or the buffer size are 0 in a request, the system chooses them.</remarks>
public sealed record SoundOutput
{
    /// <summary>The number of samples per second. A request for less than 44,100 is treated as 44,100.</summary>
    public int Rate { get; init; }

    /// <summary>The number of loudspeakers: 2 for stereo, 6 for 5.1, at most 8. The value 1 is treated as stereo.</summary>
    public int Channels { get; init; }

    /// <summary>How many samples per loudspeaker the device takes at once. A small number reduces the delay, a large one the work of the processor.</summary>
    public int BufferSize { get; init; }

    /// <summary>The maximum number of sounds that are heard at the same time. The others continue silently until the louder ones have ended.</summary>
    public int HeardVoices { get; init; } = 512;

    /// <summary>The maximum number of playing sounds, including silent ones. If there are more, the quietest are stopped.</summary>
    public int Voices { get; init; } = 512;
}
