using Engine.Formats;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Passes a sound to the audio device two seconds ahead, so that slow frames don't interrupt it.</summary>
/// <remarks>The system supports only one volume per stream. So each ear has its own stream, and a sound can move between the ears while it plays.</remarks>
sealed unsafe class SoundStream(SoundData data, bool loops)
{
    const float SecondsAhead = 2;
    const int FramesInPiece = 8192;

    /// <summary>The size of one frame in bytes: two samples, one for each ear.</summary>
    const int FrameBytes = 2 * sizeof(short);

    /// <summary>A buffer for the next samples. All streams share it, because only the main thread uses it.</summary>
    static readonly short[] Piece = new short[FramesInPiece * 2];

    SDL_AudioStream* _left, _right;

    /// <summary>The index of the next frame to pass on.</summary>
    int _next;

    /// <summary>Whether the last frame was passed on.</summary>
    bool _isFed;

    public bool IsOpen => _left != null;

    /// <summary>Whether the device has received the whole sound.</summary>
    public bool IsOver => _isFed && SDL_GetAudioStreamAvailable(_left) <= 0;

    int Frames => data.Samples.Length / data.Channels;

    /// <summary>Starts playing the sound.</summary>
    /// <param name="device">The device on which to play.</param>
    /// <param name="second">The position in the sound at which to begin, in seconds.</param>
    /// <param name="left">The volume for the left ear.</param>
    /// <param name="right">The volume for the right ear.</param>
    /// <param name="pitch">The speed. At 2, the sound is twice as fast and one octave higher.</param>
    public void Open(SoundDevice device, float second, float left, float right, float pitch)
    {
        _next = Math.Min((int)MathF.Round(second * data.Rate), Frames);
        _isFed = false;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = 2, freq = data.Rate };
        // The second format is only a placeholder, which SDL replaces with that of the device. Without it, the stream would drop all data.
        _left = SDL_CreateAudioStream(&format, &format);
        _right = SDL_CreateAudioStream(&format, &format);
        Update(left, right, pitch);
        // Both streams start in one call, because otherwise one ear would hear the sound later.
        var both = stackalloc SDL_AudioStream*[2];
        both[0] = _left;
        both[1] = _right;
        SDL_BindAudioStreams(device.Id, both, 2);
    }

    /// <summary>Changes the volumes and the speed, and passes on more samples. Must be called in every frame while the sound plays.</summary>
    public void Update(float left, float right, float pitch)
    {
        SDL_SetAudioStreamGain(_left, left);
        SDL_SetAudioStreamGain(_right, right);
        float ratio = Math.Clamp(pitch, .01f, 100);
        SDL_SetAudioStreamFrequencyRatio(_left, ratio);
        SDL_SetAudioStreamFrequencyRatio(_right, ratio);
        Feed();
    }

    /// <summary>Stops playing the sound.</summary>
    /// <returns>The position at which the sound was stopped, in seconds.</returns>
    public float Close()
    {
        int next = _next - SDL_GetAudioStreamQueued(_left) / FrameBytes;
        // The queue can contain a short loop several times, so the position may have to be moved by several lengths.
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

    /// <summary>Adds the samples for one ear to a stream. The stream is silent for the other ear.</summary>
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
