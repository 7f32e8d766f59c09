using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Without a device everything works, in silence and in real time.</summary>
public sealed class SoundMixer : IDisposable
{
    /// <summary>Seconds from one look for a device to the next.</summary>
    const double LookPause = 10;

    static readonly Comparison<PlayingSound> LoudestFirst = (one, other) => Rank(other).CompareTo(Rank(one));

    readonly List<PlayingSound> _playing = [];
    readonly bool _isSilent;
    bool _hasSystem;

    /// <summary>Where Linux is asked for a device again and again. Without a service it has only ALSA, which complains on the terminal at each try if it has none.</summary>
    string _drivers = "pipewire,pulseaudio";

    SoundOutput _output = new();
    SoundDevice? _device;

    /// <summary>Seconds that went by before the device was opened.</summary>
    double _timeBefore;

    double _nextLook = LookPause;

    /// <param name="isSilent">Opens no device, for tests.</param>
    internal SoundMixer(bool isSilent)
    {
        _isSilent = isSilent;
        if (isSilent)
            return;
        _hasSystem = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (TryOpenDevice())
            _drivers += $",{SDL_GetCurrentAudioDriver()}"; // It may have one again.
        else
            Log.Warning("There is no sound device: the game goes on in silence.");
    }

    /// <summary>Seconds of sound given to the device: the clock for rhythm.</summary>
    public double Time => _timeBefore + (_device?.Time ?? 0);

    public Signal DeviceChanged { get; } = new();

    /// <summary>The ears. Null: the main camera.</summary>
    public SceneObject? Listener { get; set; }

    /// <summary>What the device really does, which may be less than it was asked for.</summary>
    public SoundOutput Output => _device?.Describe(_output) ?? _output;

    /// <summary>Opens the device anew. What plays goes on from where it was, also when the device refuses.</summary>
    public void Reopen(SoundOutput output)
    {
        var before = _output;
        _output = output;
        if (_hasSystem)
        {
            CloseDevice();
            if (!TryOpenDevice())
            {
                Log.Warning($"The sound device refuses {output}: {SDL_GetError()}");
                _output = before;
                TryOpenDevice();
            }
            Log.Info($"The sound device has {Output}.");
        }
        ShareDevice();
    }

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
        sound.Begin();
        // At once, so that it doesn't begin at the wrong volume.
        sound.Update(0, Ears);
        if (!_playing.Contains(sound))
            _playing.Add(sound);
        if (HasRoom)
            sound.PlayOn(_device);
        else
            ShareDevice();
    }

    internal void Update(Clock clock)
    {
        if (_device == null)
        {
            _timeBefore += clock.RealDelta;
            LookForDevice(clock.Now);
        }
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
        ShareDevice();
    }

    /// <summary>The system plays on through another device by itself; one that came where none was is opened here.</summary>
    internal void ChangeDevice()
    {
        if (_device == null)
            TryOpenDevice();
        else if (!SoundDevice.IsAny)
            CloseDevice();
        DeviceChanged.Raise();
    }

    public void Dispose()
    {
        foreach (var sound in _playing)
            sound.End();
        _playing.Clear();
        CloseDevice();
        if (_hasSystem)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    SceneObject? Ears => Listener.Alive() ?? App.Graphics.MainCamera?.Object;

    bool HasRoom => _playing.Count <= Math.Min(_output.HeardVoices, _output.Voices);

    bool TryOpenDevice() => _hasSystem && (_device = SoundDevice.TryOpen(_output)) != null;

    /// <summary>The system's sound service may have started after the game, or anew. SDL finds it only from the beginning.</summary>
    void LookForDevice(double now)
    {
        if (_isSilent || now < _nextLook)
            return;
        _nextLook = now + LookPause;
        if (_hasSystem)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, _drivers);
        _hasSystem = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (!TryOpenDevice())
            return;
        Log.Info($"The sound device has {Output}.");
        DeviceChanged.Raise();
    }

    void CloseDevice()
    {
        if (_device == null)
            return;
        foreach (var sound in _playing)
            sound.PlayOn(null);
        _timeBefore += _device.Time;
        _device.Dispose();
        _device = null;
    }

    /// <summary>Decides who is heard.</summary>
    void ShareDevice()
    {
        if (!HasRoom)
        {
            _playing.Sort(LoudestFirst);
            for (; _playing.Count > _output.Voices; _playing.RemoveAt(_playing.Count - 1))
                _playing[^1].End();
        }
        for (int i = 0; i < _playing.Count; i++)
            _playing[i].PlayOn(i < _output.HeardVoices ? _device : null);
    }

    /// <summary>Who is heard stays so against others that are hardly louder, or they would chop each other to pieces.</summary>
    static float Rank(PlayingSound sound) => sound.HasEnded ? -1 : sound.IsHeard ? sound.Loudness * 1.2f : sound.Loudness;
}
