namespace Corvane;

/// <summary>A sound that is played very often, as in a minigame. It is prepared once, and playing it allocates no memory.</summary>
public sealed class RepeatedSound
{
    /// <summary>The maximum number of instances that play at the same time. Each has a slightly different volume and pitch.</summary>
    const int Most = 6;

    /// <summary>The minimum time between two starts of the sound, in seconds. If they were closer, the sound would only be louder.</summary>
    const double Pause = .05;

    /// <summary>The time in which a stopped sound fades out, in seconds.</summary>
    const float FadeOut = .3f;

    readonly Voice[] _voices = new Voice[Most];
    double _begun = double.NegativeInfinity;
    int _next;

    /// <summary>Loads a sound. If it doesn't exist, the result is silent.</summary>
    /// <param name="mixer">The part of the game to which the sound belongs. It determines the volume.</param>
    /// <param name="loops">Whether the sound repeats until <see cref="Stop"/> is called.</param>
    public static async Task<RepeatedSound> Load(SoundData? info, SoundConfig.Mixer.MixerType mixer, bool loops = false)
    {
        var sound = new RepeatedSound();
        for (int i = 0; i < Most; i++)
        {
            // Returns a random one of the sound's clips each time.
            var clip = await info.LoadAsset();
            if (clip == null)
                continue;
            sound._voices[i] = App.Sound.Prepare(clip, new()
            {
                Group = SoundConfig.C.mixer.GetMixer(mixer).SoundGroup,
                Volume = SoundEmitterBase.Between(info!.minVolume, info.maxVolume),
                Pitch = SoundEmitterBase.Between(info.minPitch, info.maxPitch),
                Loops = loops,
            });
        }
        return sound;
    }

    /// <summary>Plays the sound. Does nothing if it started only a moment ago.</summary>
    public void Play()
    {
        double now = App.Sound.Time;
        if (now - _begun < Pause)
            return;
        _begun = now;
        App.Sound.Play(_voices[_next]);
        _next = (_next + 1) % Most;
    }

    public void Stop()
    {
        foreach (var voice in _voices)
            voice.Stop(FadeOut);
    }
}
