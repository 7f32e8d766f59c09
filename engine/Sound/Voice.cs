namespace Engine;

/// <summary>Controls a sound that was started with <see cref="SoundMixer"/>. The default value stands for a sound that has ended.</summary>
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

    /// <summary>Where the sound is heard, from -1 (only left) to 1 (only right).</summary>
    public float Pan
    {
        get => Sound?.Pan ?? 0;
        set => Sound?.Pan = value;
    }

    public void Stop(float fadeSeconds = 0) => Sound?.Stop(fadeSeconds);
}
