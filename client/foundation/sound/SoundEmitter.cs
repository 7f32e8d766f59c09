namespace Corvane;

/// <summary>Plays random sounds with pauses in between, such as the calls of birds or the music. A scenario can play a tune of its own instead.</summary>
public sealed class SoundEmitter : SoundEmitterPermanent
{
    /// <summary>The current sound, and previous ones until their clips end.</summary>
    readonly List<ClipInfo> _playing = [];

    /// <summary>The time at which the next random sound starts, on the clock of the sound device. Before the scene has loaded, no sound starts.</summary>
    double _cooldownFinishTime = double.MaxValue;

    /// <summary>The sound that starts as soon as it is loaded, or null. Until then, no random sound starts.</summary>
    SoundData? _coming;

    /// <summary>The last random sound. It isn't played twice in a row.</summary>
    SoundData? _last;

    public IReadOnlyList<SoundData> sounds { get; init; } = [];

    /// <summary>The minimum pause between two sounds, in seconds.</summary>
    public float minPause { get; init; }

    public float maxPause { get; init; }

    public bool startWithPause { get; init; } = true;

    public override void WorldLoaded() => _cooldownFinishTime = App.Sound.Time + (startWithPause ? Between(minPause, maxPause) : 0);

    public override void UpdateEmitter()
    {
        if (_coming == null && App.Sound.Time > _cooldownFinishTime)
            PlayNextSound();
        for (int i = 0; i < _playing.Count; i++)
            _playing[i].Update();
    }

    /// <summary>Plays one of the sounds at random.</summary>
    public void PlayNextSound()
    {
        if (sounds.Count == 0)
            return;
        _last = sounds.Where(sound => sounds.Count == 1 || sound != _last).ToArray().GetVornRandomElement();
        Play(_last).Forget();
    }

    /// <summary>Plays a sound when it is loaded, unless this method or <see cref="Pause"/> is called meanwhile. The current sound fades out.</summary>
    public async Task Play(SoundData sound)
    {
        _coming = sound;
        AudioSource? source = null;
        try
        {
            source = await CreateAudioSource(sound, loop: false);
        }
        finally
        {
            // This is also necessary if the sound can't be loaded. Otherwise, the emitter would stay silent.
            if (_coming == sound)
                Begin(sound, source);
            else
                source?.DestroyComponent();
        }
    }

    /// <summary>Fades out the current sound and starts a pause.</summary>
    public void Pause()
    {
        _coming = null;
        FadeAllSound();
        _cooldownFinishTime = App.Sound.Time + Between(minPause, maxPause);
    }

    public override void Replay()
    {
        DestroyAllSound();
        PlayNextSound();
    }

    public void DestroyAllSound()
    {
        foreach (var clip in _playing)
            clip.source.DestroyComponent();
        _playing.Clear();
    }

    public void FadeAllSound()
    {
        foreach (var clip in _playing)
            clip.ToVolume(0, fadeTime);
    }

    /// <summary>Replaces the current sound by the one that was loading, and sets the time of the next one.</summary>
    /// <param name="source">Null if the sound couldn't be loaded. The current one then plays on, and the next one follows after a pause.</param>
    void Begin(SoundData sound, AudioSource? source)
    {
        _coming = null;
        float seconds = source == null ? 0 : sound.GetSeconds(source);
        // Without a pause, the next sound fades in while this one fades out.
        float pause = Between(minPause, maxPause) - fadeTime;
        // A later time stays: the scene may not have loaded yet, or the sound that fades out now may have been much longer.
        _cooldownFinishTime = Math.Max(_cooldownFinishTime, App.Sound.Time + seconds + pause);
        if (source == null)
            return;
        FadeAllSound();
        PlayToEnd(source, sound, seconds).Forget();
    }

    async Task PlayToEnd(AudioSource source, SoundData sound, float seconds)
    {
        var clip = Start(source, sound);
        _playing.Add(clip);
        await EndAfter(clip, seconds);
        _playing.Remove(clip);
    }
}
