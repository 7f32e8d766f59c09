namespace Corvane;

/// <summary>A sound that a game makes all the time. Playing it takes no memory.</summary>
public sealed class RepeatedSound
{
    /// <summary>So many can be heard at once, each a little different.</summary>
    const int Most = 6;

    /// <summary>Seconds in which the same sound once more would only be louder.</summary>
    const double Pause = .05;

    /// <summary>Seconds in which a sound that is stopped goes.</summary>
    const float FadeOut = .3f;

    readonly Voice[] _voices = new Voice[Most];
    double _begun = double.NegativeInfinity;
    int _next;

    /// <param name="info">What is heard.</param>
    /// <param name="mixer">Its volume.</param>
    /// <param name="loops">It goes round until <see cref="Stop"/>.</param>
    public static async Task<RepeatedSound> Load(SoundData? info, SoundConfig.Mixer.MixerType mixer, bool loops = false)
    {
        var sound = new RepeatedSound();
        for (int i = 0; i < Most; i++)
            if (await info.LoadAsset() is { } clip)
                sound._voices[i] = App.Sound.Prepare(clip, new()
                {
                    Group = SoundConfig.C.mixer.GetMixer(mixer).SoundGroup,
                    Volume = SoundEmitterBase.Between(info!.minVolume, info.maxVolume),
                    Pitch = SoundEmitterBase.Between(info.minPitch, info.maxPitch),
                    Loops = loops,
                });
        return sound;
    }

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
