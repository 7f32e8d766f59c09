namespace Engine;

/// <summary>How sounds reach the loudspeakers. What is 0 is left to the system.</summary>
public sealed record SoundOutput
{
    /// <summary>Samples a second. No device gets less than 44,100.</summary>
    public int Rate { get; init; }

    /// <summary>Loudspeakers: 2 for stereo, 6 for 5.1, at most 8. One counts as stereo.</summary>
    public int Channels { get; init; }

    /// <summary>Samples that each loudspeaker takes at once. Few are heard sooner, many need less work.</summary>
    public int BufferSize { get; init; }

    /// <summary>Only so many sounds are heard at once, the loudest ones. The others go on in silence until there is room.</summary>
    public int HeardVoices { get; init; } = 512;

    /// <summary>Only so many sounds go on at all. The quietest ones end.</summary>
    public int Voices { get; init; } = 512;
}
