using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Formats;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's way to the loudspeakers.</summary>
sealed unsafe class SoundDevice : IDisposable
{
    static long s_framesPlayed;

    readonly SDL_AudioDeviceID _device;
    readonly int _rate;

    SoundDevice(SDL_AudioDeviceID device)
    {
        _device = device;
        SDL_AudioSpec format;
        int frames;
        SDL_GetAudioDeviceFormat(device, &format, &frames);
        _rate = Math.Max(1, format.freq);
        s_framesPlayed = 0;
        SDL_SetAudioPostmixCallback(device, &Count, 0);
    }

    /// <summary>Seconds of sound given to the device.</summary>
    public double Time => Interlocked.Read(ref s_framesPlayed) / (double)_rate;

    /// <summary>Null when there is none.</summary>
    public static SoundDevice? TryOpen()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return null;
        var device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (device != 0)
            return new(device);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return null;
    }

    public SoundStream Open(SoundData data, bool loops) => new(_device, data, loops);

    public void Dispose()
    {
        SDL_CloseAudioDevice(_device);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Called on the device's own thread for each block that it plays.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Count(nint userdata, SDL_AudioSpec* format, float* samples, int bytes) =>
        Interlocked.Add(ref s_framesPlayed, bytes / sizeof(float) / Math.Max(1, format->channels));
}
