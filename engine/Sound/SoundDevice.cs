using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's way to the loudspeakers.</summary>
sealed unsafe class SoundDevice : IDisposable
{
    static long s_nanosecondsPlayed;

    SoundDevice(SDL_AudioDeviceID id)
    {
        Id = id;
        s_nanosecondsPlayed = 0;
        SDL_SetAudioPostmixCallback(id, &Count, 0);
    }

    /// <summary>The system has a device for sounds. What was opened on one that is gone stays silent.</summary>
    public static bool IsAny
    {
        get
        {
            using var devices = SDL_GetAudioPlaybackDevices();
            return devices is { Count: > 0 };
        }
    }

    public SDL_AudioDeviceID Id { get; }

    /// <summary>Seconds of sound given to the device.</summary>
    public double Time => Interlocked.Read(ref s_nanosecondsPlayed) / 1e9;

    /// <summary>Null when there is none, or when it refuses.</summary>
    public static SoundDevice? TryOpen(SoundOutput output)
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, output.BufferSize > 0 ? output.BufferSize.ToString() : null);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = output.Channels, freq = output.Rate };
        bool isLeftToSystem = output is { Channels: 0, Rate: 0 };
        var id = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, isLeftToSystem ? null : &format);
        return id == 0 ? null : new(id);
    }

    /// <summary>Fills in what the device really does.</summary>
    public SoundOutput Describe(SoundOutput output)
    {
        SDL_AudioSpec format;
        int bufferSize;
        SDL_GetAudioDeviceFormat(Id, &format, &bufferSize);
        return output with { Rate = format.freq, Channels = format.channels, BufferSize = bufferSize };
    }

    public void Dispose() => SDL_CloseAudioDevice(Id);

    /// <summary>Called on the device's own thread for each block that it plays.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Count(nint userdata, SDL_AudioSpec* format, float* samples, int bytes) =>
        Interlocked.Add(ref s_nanosecondsPlayed, bytes / sizeof(float) / Math.Max(1, format->channels) * 1_000_000_000L / Math.Max(1, format->freq));
}
