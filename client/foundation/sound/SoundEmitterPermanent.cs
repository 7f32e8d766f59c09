namespace Corvane;

/// <summary>A permanent source of sounds in a scene, such as a stream, birds or the music.</summary>
public abstract class SoundEmitterPermanent : SoundEmitterBase
{
    /// <summary>The fraction of their maximum distance up to which positional sounds have full volume.</summary>
    const float FlatWithin = .75f;

    /// <summary>The maximum duration of the fade at the end of a clip, in seconds.</summary>
    const float MaxFadeSeconds = 1.5f;

    /// <summary>The maximum duration of the fade at the end of a clip, as a fraction of the clip.</summary>
    const float MaxFadeShare = .25f;

    /// <summary>The volume group to which the sounds belong.</summary>
    public SoundGroup output { get; init; } = SoundConfig.C.mixer.GetMixer(SoundConfig.Mixer.MixerType.Default).SoundGroup;

    /// <summary>The time in which sounds fade in, and in which they fade out when another one replaces them, in seconds.</summary>
    public float fadeTime { get; init; }

    /// <summary>The distances at which the sounds can be heard. Null makes them audible everywhere.</summary>
    /// <remarks><see cref="SoundData.distance"/> reduces the maximum for a single sound.</remarks>
    public AudioSettingsFor3D? settingsFor3D { get; init; }

    /// <summary>Creates a silent source for a sound, which isn't started yet. Returns null if the sound has no clip or this component is destroyed.</summary>
    protected async Task<AudioSource?> CreateAudioSource(SoundData sound, bool loop)
    {
        var clip = await sound.LoadAsset();
        if (clip == null || IsDestroyed)
            return null;
        return Object.Add(new AudioSource
        {
            clip = clip,
            output = output,
            space = settingsFor3D is { } space
                ? space with { maxDistance = float.Lerp(space.minDistance, space.maxDistance, sound.distance), flatWithin = FlatWithin }
                : null,
            pitch = Between(sound.minPitch, sound.maxPitch),
            volume = 0,
            loop = loop,
        });
    }

    /// <summary>Starts a source and fades it in to the volume of its sound.</summary>
    protected ClipInfo Start(AudioSource source, SoundData sound)
    {
        source.Play();
        return new(source, Between(sound.minVolume, sound.maxVolume), fadeTime);
    }

    /// <summary>Destroys the source of a sound at the end of its clip.</summary>
    /// <remarks>If the emitter has a <see cref="fadeTime"/>, the sound fades out first, because clips that are made for loops have no quiet end.</remarks>
    /// <param name="clip">The sound, which has just started.</param>
    /// <param name="seconds">The time that the clip plays. It depends on the pitch, see <see cref="SoundDescriptionEx.GetSeconds"/>.</param>
    protected async Task EndAfter(ClipInfo clip, float seconds)
    {
        double end = App.Sound.Time + seconds;
        float fade = fadeTime > 0 ? MathF.Min(MaxFadeSeconds, seconds * MaxFadeShare) : 0;
        await WaitUntil(end - fade);
        if (fade > 0)
            // Leaves time for a slow frame, so that the sound is silent before the clip ends.
            clip.ToVolume(0, (float)(end - App.Sound.Time) * .9f);
        await WaitUntil(end);
        clip.source.DestroyComponent();

        // Waits in steps of a second. A single long wait would keep the scene in memory after it was destroyed.
        async Task WaitUntil(double time)
        {
            while (!clip.source.IsDestroyed && App.Sound.Time < time)
                await Wait.RealSeconds((float)Math.Min(time - App.Sound.Time, 1));
        }
    }
}
