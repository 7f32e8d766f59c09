using Engine.Formats;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Feeds one sound to the device, some seconds ahead, so that a frame that takes long isn't heard.</summary>
/// <remarks>The system knows only one volume for a stream. Two streams, one for each ear, let a sound move while it plays.</remarks>
sealed unsafe class SoundStream(SoundData data, bool loops)
{
    const float SecondsAhead = 2;
    const int FramesInPiece = 8192;

    /// <summary>Of what is put in: two samples.</summary>
    const int FrameBytes = 2 * sizeof(short);

    /// <summary>Shared: only the main thread feeds.</summary>
    static readonly short[] Piece = new short[FramesInPiece * 2];

    SDL_AudioStream* _left, _right;
    int _next;
    bool _isFed;

    public bool IsOpen => _left != null;

    /// <summary>All was given to the device.</summary>
    public bool IsOver => _isFed && SDL_GetAudioStreamAvailable(_left) <= 0;

    int Frames => data.Samples.Length / data.Channels;

    /// <param name="device">Plays it.</param>
    /// <param name="second">Of the sound, where it begins.</param>
    /// <param name="left">How loud the left ear hears it.</param>
    /// <param name="right">How loud the right ear does.</param>
    /// <param name="pitch">2 is twice as fast and an octave higher.</param>
    public void Open(SoundDevice device, float second, float left, float right, float pitch)
    {
        (_next, _isFed) = (Math.Min((int)MathF.Round(second * data.Rate), Frames), false);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = 2, freq = data.Rate };
        // The second format is replaced by the device's own; without one, all data would be dropped.
        _left = SDL_CreateAudioStream(&format, &format);
        _right = SDL_CreateAudioStream(&format, &format);
        Update(left, right, pitch);
        // Both at once, else one ear would hear it later.
        var both = stackalloc SDL_AudioStream*[2];
        both[0] = _left;
        both[1] = _right;
        SDL_BindAudioStreams(device.Id, both, 2);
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

    /// <returns>The second of the sound that would have been heard next.</returns>
    public float Close()
    {
        int next = _next - SDL_GetAudioStreamQueued(_left) / FrameBytes;
        // A short loop may wait there several times over.
        while (next < 0)
            next += Frames;
        SDL_DestroyAudioStream(_left);
        SDL_DestroyAudioStream(_right);
        _left = _right = null;
        return (float)next / data.Rate;
    }

    void Feed()
    {
        int ahead = (int)(SecondsAhead * data.Rate) * FrameBytes;
        while (!_isFed && SDL_GetAudioStreamQueued(_left) < ahead)
        {
            int frames = Math.Min(FramesInPiece, Frames - _next);
            Put(_left, frames, ear: 0);
            Put(_right, frames, ear: 1);
            _next += frames;
            if (_next < Frames)
                continue;
            if (loops && Frames > 0)
            {
                _next = 0;
                continue;
            }
            _isFed = true;
            SDL_FlushAudioStream(_left);
            SDL_FlushAudioStream(_right);
        }
    }

    /// <summary>Only this ear's samples; the other side stays silent.</summary>
    void Put(SDL_AudioStream* stream, int frames, int ear)
    {
        Array.Clear(Piece);
        int channel = ear % data.Channels;
        for (int i = 0; i < frames; i++)
            Piece[2 * i + ear] = data.Samples[(_next + i) * data.Channels + channel];
        fixed (short* samples = Piece)
            SDL_PutAudioStreamData(stream, (nint)samples, frames * FrameBytes);
    }
}
