using Engine.Formats;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Feeds one sound to the device, some seconds ahead, so that a frame that takes long isn't heard.</summary>
/// <remarks>The system knows only one volume for a stream. Two streams, one for each ear, let a sound move while it plays.</remarks>
sealed unsafe class SoundStream : IDisposable
{
    const float SecondsAhead = 2;
    const int FramesInPiece = 8192;

    /// <summary>Shared: only the main thread feeds.</summary>
    static readonly short[] Piece = new short[FramesInPiece * 2];

    readonly SDL_AudioDeviceID _device;
    readonly SoundData _data;
    readonly bool _loops;
    SDL_AudioStream* _left, _right;
    int _next;
    bool _isFed;

    public SoundStream(SDL_AudioDeviceID device, SoundData data, bool loops)
    {
        _device = device;
        _data = data;
        _loops = loops;
        Open();
    }

    /// <summary>All was given to the device.</summary>
    public bool IsOver => _isFed && SDL_GetAudioStreamAvailable(_left) <= 0;

    /// <summary>Begins, also once more after it was disposed.</summary>
    public void Open()
    {
        (_next, _isFed) = (0, false);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = 2, freq = _data.Rate };
        // The second format is replaced by the device's own; without one, all data would be dropped.
        _left = SDL_CreateAudioStream(&format, &format);
        _right = SDL_CreateAudioStream(&format, &format);
        Feed();
        // Both at once, else one ear would hear it later.
        var both = stackalloc SDL_AudioStream*[2];
        both[0] = _left;
        both[1] = _right;
        SDL_SetAudioStreamGain(_left, 0);
        SDL_SetAudioStreamGain(_right, 0);
        SDL_BindAudioStreams(_device, both, 2);
    }

    public void Update(float left, float right, float pitch)
    {
        SDL_SetAudioStreamGain(_left, left);
        SDL_SetAudioStreamGain(_right, right);
        float ratio = Math.Clamp(pitch, .01f, 100);
        SDL_SetAudioStreamFrequencyRatio(_left, ratio);
        SDL_SetAudioStreamFrequencyRatio(_right, ratio);
        Feed();
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(_left);
        SDL_DestroyAudioStream(_right);
    }

    void Feed()
    {
        int ahead = (int)(SecondsAhead * _data.Rate) * 2 * sizeof(short);
        while (!_isFed && SDL_GetAudioStreamQueued(_left) < ahead)
        {
            int frames = Math.Min(FramesInPiece, _data.Samples.Length / _data.Channels - _next);
            Put(_left, frames, ear: 0);
            Put(_right, frames, ear: 1);
            _next += frames;
            if (_next * _data.Channels < _data.Samples.Length && frames > 0)
                continue;
            _next = 0;
            if (_loops && frames > 0)
                continue;
            _isFed = true;
            SDL_FlushAudioStream(_left);
            SDL_FlushAudioStream(_right);
        }
    }

    /// <summary>Only this ear's samples; the other side stays silent.</summary>
    void Put(SDL_AudioStream* stream, int frames, int ear)
    {
        Array.Clear(Piece);
        int channel = ear % _data.Channels;
        for (int i = 0; i < frames; i++)
            Piece[2 * i + ear] = _data.Samples[(_next + i) * _data.Channels + channel];
        fixed (short* samples = Piece)
            SDL_PutAudioStreamData(stream, (nint)samples, frames * 2 * sizeof(short));
    }
}
