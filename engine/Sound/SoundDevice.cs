using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>An open audio device of the system, such as loudspeakers.</summary>
sealed unsafe class SoundDevice : IDisposable
{
    static long s_nanosecondsPlayed;

    SoundDevice(SDL_AudioDeviceID id)
    {
        Id = id;
        s_nanosecondsPlayed = 0;
        SDL_SetAudioPostmixCallback(id, &Count, 0);
    }

    /// <summary>Whether the system has any audio device. If not, an open <see cref="SoundDevice"/> stays silent and should be closed.</summary>
    public static bool IsAny
    {
        get
        {
            using var devices = SDL_GetAudioPlaybackDevices();
            return devices is { Count: > 0 };
        }
    }

    public SDL_AudioDeviceID Id { get; }

    /// <summary>How many seconds of sound the device has received.</summary>
    public double Time => Interlocked.Read(ref s_nanosecondsPlayed) / 1e9;

    /// <summary>Opens the system's default device. Returns null if there is none, or if it doesn't support the settings.</summary>
    public static SoundDevice? TryOpen(SoundOutput output)
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, output.BufferSize > 0 ? output.BufferSize.ToString() : null);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = output.Channels, freq = output.Rate };
        bool isLeftToSystem = output is { Channels: 0, Rate: 0 };
        var id = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, isLeftToSystem ? null : &format);
        return id == 0 ? null : new(id);
    }

    /// <summary>Returns the settings with the values that the device really uses.</summary>
    public SoundOutput Describe(SoundOutput output)
    {
        SDL_AudioSpec format;
        int bufferSize;
        SDL_GetAudioDeviceFormat(Id, &format, &bufferSize);
        return output with { Rate = format.freq, Channels = format.channels, BufferSize = bufferSize };
    }

    public void Dispose() => SDL_CloseAudioDevice(Id);

    /// <summary>Counts how much sound was played. The system calls this for each block, on a thread of its own.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Count(nint userdata, SDL_AudioSpec* format, float* samples, int bytes) =>
        Interlocked.Add(ref s_nanosecondsPlayed, bytes / sizeof(float) / Math.Max(1, format->channels) * 1_000_000_000L / Math.Max(1, format->freq));
}
