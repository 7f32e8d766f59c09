namespace Engine;

/// <summary>One playing sound. The default value is a sound that has ended.</summary>
public readonly struct Voice
{
    readonly PlayingSound? _sound;

    internal Voice(PlayingSound sound) => _sound = sound;

    public bool IsPlaying => _sound is { HasEnded: false };

    public float Volume
    {
        get => _sound?.Volume ?? 0;
        set => _sound?.Volume = value;
    }

    public float Pitch
    {
        get => _sound?.Pitch ?? 1;
        set => _sound?.Pitch = value;
    }

    /// <summary>-1 is left, 1 right.</summary>
    public float Pan
    {
        get => _sound?.Pan ?? 0;
        set => _sound?.Pan = value;
    }

    public void Stop(float fadeSeconds = 0) => _sound?.Stop(fadeSeconds);
}
