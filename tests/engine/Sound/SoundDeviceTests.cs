using System.Runtime.InteropServices;
using Engine.Formats;
using static SDL.SDL3;

namespace Engine.Tests;

/// <summary>Plays sounds in real time on a device that writes them into files, and then checks these files.</summary>
public sealed class SoundDeviceTests : IDisposable
{
    const int Rate = 48000, ClipSeconds = 20;

    /// <summary>How many seconds of sound may be lost when the device changes.</summary>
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
    public void SoundsContinueWhenTheDeviceIsReopened()
    {
        var surround = new SoundOutput { Rate = 96000, Channels = 4, BufferSize = 256, HeardVoices = 8 };
        Run(async () =>
        {
            Reopen(Stereo, "before");
            App.Sound.Play(Rising());
            await Listen(.5f);
            Reopen(surround, "after");
            Assert.Equal(surround, App.Sound.Output);
            await Listen(.2f);
        });
        float last = Heard("before", Stereo)[^1];
        Assert.InRange(last, .3f, ClipSeconds);
        Assert.Equal(last, Heard("after", surround)[0], Tolerance);
    }

    [Fact]
    public void SoundsContinueOnTheOldDeviceWhenReopeningFails()
    {
        Run(async () =>
        {
            Reopen(Stereo, "before");
            App.Sound.Play(Rising());
            await Listen(.5f);
            // The new device can't be opened, because its folder doesn't exist. The logged warning calls WriteAfter, which repairs the old device's path.
            Log.Written += WriteAfter;
            Reopen(Stereo with { Rate = 96000 }, "missing/folder");
            Assert.Equal(Stereo, App.Sound.Output);
            await Listen(.2f);
        });
        Log.Written -= WriteAfter;
        Assert.Equal(Heard("before", Stereo)[^1], Heard("after", Stereo)[0], Tolerance);

        void WriteAfter(LogEntry entry) => WriteTo("after");
    }

    [Fact]
    public void SoundReturnsWhenAMissingDeviceComesBack()
    {
        Run(async () =>
        {
            Reopen(Stereo, "missing/folder");
            App.Sound.Play(Rising());
            WriteTo("back");
            var later = new Clock();
            later.Step(11);
            App.Sound.Update(later);
            await Listen(.2f);
        });
        Assert.NotEmpty(Heard("back", Stereo));
    }

    [Fact]
    public void OnlyTheLoudestSoundIsHeardWhileOthersContinueSilently()
    {
        Run(async () =>
        {
            Reopen(Stereo with { HeardVoices = 1 }, "one");
            App.Sound.Play(Rising(), new() { Volume = .5f });
            var loud = App.Sound.Play(new SoundClip(new([.. Enumerable.Repeat(short.MaxValue, Rate * ClipSeconds)], 1, Rate)));
            await Wait.RealSeconds(.5f);
            loud.Stop();
            await Listen(.2f);
        });
        float[] heard = Heard("one", Stereo);
        // If both sounds were heard at the same time, the sum would be higher.
        Assert.Equal(ClipSeconds, heard.Max(), Tolerance);
        // The quiet sound has continued silently. When it becomes audible, its first half second has already passed.
        Assert.InRange(heard[^1] / .5f, .5f, ClipSeconds - 1);
    }

    /// <summary>Returns a sound whose samples rise steadily, so that the value of each one shows its position in the sound.</summary>
    static SoundClip Rising() =>
        new(new SoundData([.. Enumerable.Range(0, Rate * ClipSeconds).Select(i => (short)((long)i * short.MaxValue / (Rate * ClipSeconds)))], 1, Rate));

    void Reopen(SoundOutput output, string file)
    {
        WriteTo(file);
        App.Sound.Reopen(output);
    }

    void WriteTo(string file) => SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, Path.Combine(_folder, file));

    /// <summary>Waits until the device has played for the given time, no matter how slow the computer is.</summary>
    static Wait Listen(float seconds)
    {
        double end = App.Sound.Time + seconds;
        return Wait.Until(() => App.Sound.Time >= end);
    }

    /// <summary>Returns the recorded positions in the <see cref="Rising"/> sound, in seconds. Uses only the left channel, and leaves out silence.</summary>
    float[] Heard(string file, SoundOutput output) =>
        [.. MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(Path.Combine(_folder, file))).ToArray()
            .Where((_, i) => i % output.Channels == 0)
            .Select(sample => sample * ClipSeconds)
            .Where(second => second > 0)];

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
