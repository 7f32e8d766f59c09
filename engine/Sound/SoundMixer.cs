namespace Engine;

/// <summary>Without a device everything works, in silence and in real time.</summary>
public sealed class SoundMixer : IDisposable
{
    readonly List<PlayingSound> _playing = [];
    SoundDevice? _device;
    double _silentTime;

    /// <param name="isSilent">Opens no device, for tests.</param>
    internal SoundMixer(bool isSilent)
    {
        if (isSilent)
            return;
        _device = SoundDevice.TryOpen();
        if (_device == null)
            Log.Warning("There is no sound device: the game goes on in silence.");
    }

    /// <summary>Seconds of sound given to the device: the clock for rhythm.</summary>
    public double Time => _device?.Time ?? _silentTime;

    public Signal DeviceChanged { get; } = new();

    /// <summary>The ears. Null: the main camera.</summary>
    public SceneObject? Listener { get; set; }

    public Voice Play(SoundClip clip, SoundOptions? options = null)
    {
        var voice = Prepare(clip, options);
        Play(voice);
        return voice;
    }

    /// <summary>For what is heard again and again: only the preparation takes memory.</summary>
    public Voice Prepare(SoundClip clip, SoundOptions? options = null) => new(new PlayingSound(clip, options ?? SoundOptions.Default));

    /// <summary>Plays it from its beginning, as often as wanted.</summary>
    public void Play(Voice prepared)
    {
        if (prepared.Sound is not { } sound)
            return;
        sound.Begin(_device);
        // At once, so that it doesn't begin at the wrong volume.
        sound.Update(0, Ears);
        if (!_playing.Contains(sound))
            _playing.Add(sound);
    }

    internal void Update(Clock clock)
    {
        _silentTime += clock.RealDelta;
        if (_playing.Count == 0)
            return;
        var ears = Ears;
        int kept = 0;
        for (int i = 0; i < _playing.Count; i++)
        {
            _playing[i].Update(clock.RealDelta, ears);
            if (!_playing[i].HasEnded)
                _playing[kept++] = _playing[i];
        }
        _playing.RemoveRange(kept, _playing.Count - kept);
    }

    /// <summary>The system plays on through another device by itself; one that came where none was is opened here.</summary>
    internal void ChangeDevice()
    {
        _device ??= SoundDevice.TryOpen();
        DeviceChanged.Raise();
    }

    public void Dispose()
    {
        foreach (var sound in _playing)
            sound.End();
        _playing.Clear();
        _device?.Dispose();
        _device = null;
    }

    SceneObject? Ears => Listener.Alive() ?? App.Graphics.MainCamera?.Object;
}
