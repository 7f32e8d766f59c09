namespace Corvane;

/// <summary>Plays random sounds with pauses in between, such as the calls of birds.</summary>
public sealed class SoundEmitter : SoundEmitterPermanent
{
    readonly List<ClipInfo> _playing = [];

    /// <summary>The time at which the next sound starts, on the clock of the sound device. Before the scene has loaded, no sound starts.</summary>
    double _cooldownFinishTime = double.MaxValue;

    /// <summary>The number of sounds that are loading. Meanwhile, no other sound starts automatically, because their durations aren't known yet.</summary>
    int _loading;

    /// <summary>The number of the last call of <see cref="Play"/> or <see cref="Pause"/>.</summary>
    int _turn;

    /// <summary>The sound that <see cref="PlayNextSound"/> has chosen last, so that it isn't played twice in a row.</summary>
    SoundData? _last;

    public IReadOnlyList<SoundData> sounds { get; init; } = [];

    /// <summary>The minimum pause between two sounds, in seconds.</summary>
    public float minPause { get; init; }

    public float maxPause { get; init; }

    public bool startWithPause { get; init; } = true;

    public override void WorldLoaded() => _cooldownFinishTime = App.Sound.Time + (startWithPause ? Between(minPause, maxPause) : 0);

    public override void UpdateEmitter()
    {
        if (_loading == 0 && App.Sound.Time > _cooldownFinishTime)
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
        _turn++;
        int turn = _turn;
        AudioSource? source = null;
        float seconds = 0;
        _loading++;
        try
        {
            source = await CreateAudioSource(sound, loop: false);
            if (source != null)
                seconds = sound.GetSeconds(source);
        }
        finally
        {
            _loading--;
            // If a sound can't be loaded, the next one follows after a pause.
            if (turn == _turn)
                ScheduleNext(seconds);
        }
        if (source == null)
            return;
        if (turn != _turn)
        {
            source.DestroyComponent();
            return;
        }
        FadeAllSound();
        var clip = Start(source, sound);
        _playing.Add(clip);
        EndAfter(clip, seconds).Forget();
    }

    /// <summary>Fades out the current sound and starts a pause.</summary>
    public void Pause()
    {
        _turn++;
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
        _playing.RemoveAll(clip => !clip.IsPlaying);
        foreach (var clip in _playing)
            clip.ToVolume(0, fadeTime);
    }

    /// <summary>Sets the start of the next sound.</summary>
    /// <param name="seconds">The duration of the sound that starts now.</param>
    void ScheduleNext(float seconds)
    {
        // Without a pause, the next sound fades in while this one fades out.
        float pause = Between(minPause, maxPause) - fadeTime;
        // A later time stays: the scene may not have loaded yet, or the sound that fades out now may have been much longer.
        _cooldownFinishTime = Math.Max(_cooldownFinishTime, App.Sound.Time + seconds + pause);
    }
}
