namespace Engine;

/// <summary>Settings for the audio device. If a value is 0, the system chooses it.</summary>
public sealed record SoundOutput
{
    /// <summary>The number of samples per second. The device uses at least 44,100.</summary>
    public int Rate { get; init; }

    /// <summary>The number of loudspeakers: 2 for stereo, 6 for 5.1, at most 8. The value 1 is treated as stereo.</summary>
    public int Channels { get; init; }

    /// <summary>How many samples per loudspeaker the device takes at once. With fewer, sounds are heard earlier; with more, the processor has less work.</summary>
    public int BufferSize { get; init; }

    /// <summary>The maximum number of sounds that are heard at the same time. The others continue silently until the louder ones have ended.</summary>
    public int HeardVoices { get; init; } = 512;

    /// <summary>The maximum number of playing sounds, including silent ones. If there are more, the quietest are stopped.</summary>
    public int Voices { get; init; } = 512;
}
