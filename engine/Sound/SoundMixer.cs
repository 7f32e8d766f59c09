using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Plays sounds. If there is no audio device, everything works in the same way, but silently.</summary>
public sealed class SoundMixer : IDisposable
{
    /// <summary>The seconds between two searches for an audio device while there is none.</summary>
    const double LookPause = 10;

    static readonly Comparison<PlayingSound> LoudestFirst = (one, other) => Rank(other).CompareTo(Rank(one));

    readonly List<PlayingSound> _playing = [];
    readonly bool _isSilent;
    bool _hasSystem;

    /// <summary>The audio services that <see cref="LookForDevice"/> tries on Linux. By default not ALSA, which prints an error if it finds no device.</summary>
    string _drivers = "pipewire,pulseaudio";

    SoundOutput _output = new();
    SoundDevice? _device;

    /// <summary>The part of <see cref="Time"/> that passed before the current device was opened, in seconds.</summary>
    double _timeBefore;

    double _nextLook = LookPause;

    /// <param name="isSilent">Whether to play without an audio device, as in tests.</param>
    internal SoundMixer(bool isSilent)
    {
        _isSilent = isSilent;
        if (isSilent)
            return;
        _hasSystem = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (TryOpenDevice())
            _drivers += $",{SDL_GetCurrentAudioDriver()}"; // This service had a device, so it may have one again.
        else
            Log.Warning("There is no sound device, so the game runs without sound.");
    }

    /// <summary>How many seconds of sound have been played since the start. Animations that follow the rhythm of a sound should use this clock.</summary>
    public double Time => _timeBefore + (_device?.Time ?? 0);

    public Signal DeviceChanged { get; } = new();

    /// <summary>The object from whose position the player hears the sounds. If null, this is the main camera.</summary>
    public SceneObject? Listener { get; set; }

    /// <summary>The settings that the audio device really uses. They can differ from those that were requested.</summary>
    public SoundOutput Output => _device?.Describe(_output) ?? _output;

    /// <summary>Opens the audio device with other settings. Sounds go on where they were. If the device refuses the settings, it keeps the old ones.</summary>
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

    /// <summary>Prepares a sound that is played often. Only this allocates memory, not each call of <see cref="Play(Voice)"/>.</summary>
    public Voice Prepare(SoundClip clip, SoundOptions? options = null) => new(new PlayingSound(clip, options ?? SoundOptions.Default));

    /// <summary>Plays a prepared sound from its beginning. Can be called any number of times.</summary>
    public void Play(Voice prepared)
    {
        if (prepared.Sound is not { } sound)
            return;
        sound.Begin();
        // Sets the volume first, so that the sound doesn't begin too loud or too quiet.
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

    /// <summary>Called when an audio device was added or removed. Opens one if none was open. The system itself switches between several devices.</summary>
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

    /// <summary>Looks for an audio device while there is none.</summary>
    /// <remarks>The audio service may have started after the game, and SDL only finds it after a restart of its audio part.</remarks>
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

    /// <summary>Decides which sounds are heard, if there are more than the <see cref="SoundOutput"/> allows.</summary>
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

    /// <summary>Returns how important a sound is if there are too many. Those already heard get a bonus, so that equally loud ones don't alternate.</summary>
    static float Rank(PlayingSound sound) => sound.HasEnded ? -1 : sound.IsHeard ? sound.Loudness * 1.2f : sound.Loudness;
}
