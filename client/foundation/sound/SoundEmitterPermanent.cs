namespace Corvane;

/// <summary>A sound that belongs to a scene.</summary>
public abstract class SoundEmitterPermanent : SoundEmitterBase
{
    /// <summary>Share of its range within which a sound of the world is heard the same from everywhere.</summary>
    const float FlatWithin = .75f;

    /// <summary>Its volume.</summary>
    public SoundGroup output { get; init; } = SoundConfig.C.mixer.GetMixer(SoundConfig.Mixer.MixerType.Default).SoundGroup;

    /// <summary>Seconds.</summary>
    public float fadeTime { get; init; }

    /// <summary>How far it carries; null is heard everywhere. Each sound takes its own share of the range.</summary>
    public AudioSettingsFor3D? settingsFor3D { get; init; }

    /// <summary>A source for one play, silent and not yet started. Null when there is nothing to hear, or nobody left to play it.</summary>
    protected async Task<AudioSource?> CreateAudioSource(SoundData sound, bool loop)
    {
        if (await sound.LoadAsset() is not { } clip || IsDestroyed)
            return null;
        return Object.Add(new AudioSource
        {
            clip = clip,
            output = output,
            space = settingsFor3D is { } space ? space with { maxDistance = float.Lerp(space.minDistance, space.maxDistance, sound.distance), flatWithin = FlatWithin } : null,
            pitch = Between(sound.minPitch, sound.maxPitch),
            volume = 0,
            loop = loop,
        });
    }

    /// <summary>Starts it, and fades it in to a volume that the sound allows.</summary>
    protected ClipInfo Start(AudioSource source, SoundData sound)
    {
        source.Play();
        return new(source, Between(sound.minVolume, sound.maxVolume), fadeTime);
    }

    protected static async Task DestroyAfter(AudioSource source, float seconds)
    {
        // In short waits: one as long as a tune would keep its scene in memory after the end.
        for (; seconds > 0 && !source.IsDestroyed; seconds--)
            await Wait.RealSeconds(Math.Min(seconds, 1));
        source.DestroyComponent();
    }
}
