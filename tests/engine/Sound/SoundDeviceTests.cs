using System.Runtime.InteropServices;
using Engine.Formats;
using static SDL.SDL3;

namespace Engine.Tests;

/// <summary>In real time, on a device that writes into files what would be heard.</summary>
public sealed class SoundDeviceTests : IDisposable
{
    const int Rate = 48000, ClipSeconds = 20;

    /// <summary>Seconds by which a slow machine may be late.</summary>
    const float Tolerance = .1f;

    static readonly SoundOutput Stereo = new() { Rate = Rate, Channels = 2, BufferSize = 512 };

    readonly string _folder = Directory.CreateTempSubdirectory("engine-test-").FullName;

    public SoundDeviceTests()
    {
        WriteTo("start");
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "disk"u8);
    }

    public void Dispose()
    {
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void SoundsGoOnWhereTheyWereWhenTheDeviceIsOpenedAnew()
    {
        var surround = new SoundOutput { Rate = 96000, Channels = 4, BufferSize = 256, HeardVoices = 8 };
        Run(async () =>
        {
            Reopen(Stereo, "before");
            App.Sound.Play(Rising());
            await Wait.RealSeconds(.5f);
            double time = App.Sound.Time;
            Reopen(surround, "after");
            Assert.Equal(surround, App.Sound.Output);
            await Wait.RealSeconds(.2f);
            Assert.InRange(App.Sound.Time, time, time + 1);
        });
        float last = Heard("before", Stereo)[^1];
        Assert.InRange(last, .1f, 5);
        Assert.Equal(last, Heard("after", surround).First(second => second > 0), Tolerance);
    }

    [Fact]
    public void WhenTheDeviceRefusesAllGoesOnAsBefore()
    {
        Run(async () =>
        {
            Reopen(Stereo, "before");
            App.Sound.Play(Rising());
            await Wait.RealSeconds(.3f);
            // The way back is free by the time that the refusal is logged.
            Log.Written += WriteAfter;
            Reopen(Stereo with { Rate = 96000 }, "missing/folder");
            Assert.Equal(Stereo, App.Sound.Output);
            await Wait.RealSeconds(.2f);
        });
        Log.Written -= WriteAfter;
        Assert.Equal(Heard("before", Stereo)[^1], Heard("after", Stereo).First(second => second > 0), Tolerance);

        void WriteAfter(LogEntry entry) => WriteTo("after");
    }

    [Fact]
    public void OnlyTheLoudestAreHeardAndTheOthersComeBackInTime()
    {
        double seconds = 0;
        Run(async () =>
        {
            Reopen(Stereo with { HeardVoices = 1 }, "one");
            double begun = App.Clock.Now;
            App.Sound.Play(Rising(), new() { Volume = .5f });
            var loud = App.Sound.Play(new SoundClip(new([.. Enumerable.Repeat(short.MaxValue, Rate * ClipSeconds)], 1, Rate)));
            await Wait.RealSeconds(.5f);
            loud.Stop();
            await Wait.RealSeconds(.3f);
            seconds = App.Clock.Now - begun;
        });
        float[] heard = Heard("one", Stereo);
        // Both together would be more.
        Assert.Equal(ClipSeconds, heard.Max(), Tolerance);
        Assert.Equal(seconds, heard[^1] / .5f, Tolerance);
    }

    /// <summary>Each sample tells when it is played.</summary>
    static SoundClip Rising() => new(new SoundData([.. Enumerable.Range(0, Rate * ClipSeconds).Select(i => (short)((long)i * short.MaxValue / (Rate * ClipSeconds)))], 1, Rate));

    void Reopen(SoundOutput output, string file)
    {
        WriteTo(file);
        App.Sound.Reopen(output);
    }

    void WriteTo(string file) => SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, Path.Combine(_folder, file));

    /// <summary>By the left ear, as seconds of <see cref="Rising"/>.</summary>
    float[] Heard(string file, SoundOutput output) =>
        [.. MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(Path.Combine(_folder, file))).ToArray().Where((_, i) => i % output.Channels == 0).Select(sample => sample * ClipSeconds)];

    void Run(Func<Task> play)
    {
        Exception? failure = null;
        App.Run(new() { Title = "Test", DataFolder = _folder }, async () =>
        {
            App.Window.FrameRateLimit = 100;
            try
            {
                await play();
            }
            catch (Exception exception)
            {
                failure = exception;
            }
            App.Quit();
        });
        Assert.Null(failure);
    }
}
