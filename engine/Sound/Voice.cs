namespace Engine;

/// <summary>One playing sound. The default value is a sound that has ended.</summary>
public readonly struct Voice
{
    internal Voice(PlayingSound sound) => Sound = sound;

    internal PlayingSound? Sound { get; }

    public bool IsPlaying => Sound is { HasEnded: false };

    public float Volume
    {
        get => Sound?.Volume ?? 0;
        set => Sound?.Volume = value;
    }

    /// <summary>-1 is left, 1 right.</summary>
    public float Pan
    {
        get => Sound?.Pan ?? 0;
        set => Sound?.Pan = value;
    }

    public void Stop(float fadeSeconds = 0) => Sound?.Stop(fadeSeconds);
}
