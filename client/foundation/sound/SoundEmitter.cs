namespace Corvane;

/// <summary>Plays random sounds with pauses in between, such as the calls of birds.</summary>
public sealed class SoundEmitter : SoundEmitterPermanent
{
    readonly List<ClipInfo> _playing = [];

    /// <summary>The time at which the next sound starts, on the clock of the sound device. Before the scene has loaded, no sound starts.</summary>
    double _cooldownFinishTime = double.MaxValue;

    /// <summary>The number of sounds that are loading. Meanwhile, no other sound starts automatically, because their durations aren't known yet.</summary>
    int _loading;

    /// <summary>The number of the last call of <see cref="Play"/> or <see cref="Pause"/>. A sound isn't played if it is loaded after a newer call.</summary>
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

    /// <summary>Plays a sound. The current one fades out.</summary>
    public async Task Play(SoundData sound)
    {
        var source = await Load(sound);
        if (source == null)
            return;
        FadeAllSound();
        var clip = Start(source, sound);
        _playing.Add(clip);
        EndAfter(clip, sound.GetSeconds(source)).Forget();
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

    /// <summary>Loads a sound that starts immediately afterwards, and sets the start of the next one.</summary>
    /// <returns>The source, or null if the sound has no clip, or if <see cref="Play"/> or <see cref="Pause"/> was called meanwhile.</returns>
    async Task<AudioSource?> Load(SoundData sound)
    {
        // Without a pause, the next sound fades in while this one fades out.
        float pause = Between(minPause, maxPause) - fadeTime;
        _loading++;
        _turn++;
        int turn = _turn;
        AudioSource? source = null;
        try
        {
            source = await CreateAudioSource(sound, loop: false);
        }
        finally
        {
            _loading--;
            float seconds = source == null ? 0 : sound.GetSeconds(source);
            if (turn == _turn)
                _cooldownFinishTime = Math.Max(_cooldownFinishTime, App.Sound.Time + seconds + pause);
        }
        if (turn == _turn)
            return source;
        source?.DestroyComponent();
        return null;
    }
}
