/*
 * Runs frames headless in a normal and a small window, then minimised, where the test passes if
 * nothing throws.
 */
using Engine.Formats;
using Engine.Testing;

namespace Engine.Tests;

public sealed class SoundTests : IDisposable
{
    const int Rate = 8000;

    readonly TestApp _app = TestApp.Start(new() { Draws = false, FrameTime = .1f });

    public void Dispose() => _app.Dispose();

    [Fact]
    public void SoundsHaveTheirNormalDurationWithoutADevice()
    {
        using var clip = Tone(1);
        var voice = App.Sound.Play(clip);
        var fast = App.Sound.Play(clip, new() { Pitch = 2 });
        var loop = App.Sound.Play(clip, new() { Loops = true });
        _app.Advance(.6f);
        // At double pitch, the clip of 1 s lasts .5 s, so it has ended after .6 s.
        Assert.Equal((true, false, true), (voice.IsPlaying, fast.IsPlaying, loop.IsPlaying));
        _app.Advance(1);
        Assert.Equal((false, true), (voice.IsPlaying, loop.IsPlaying));
        // The fade of .5 s keeps the loop playing after .3 s, and has ended it after .6 s.
        loop.Stop(.5f);
        _app.Advance(.3f);
        Assert.True(loop.IsPlaying);
        _app.Advance(.3f);
        Assert.False(loop.IsPlaying);
        Assert.False(default(Voice).IsPlaying);
        // The sum of all steps: .6 + 1 + .3 + .3.
        Assert.Equal(2.2, App.Sound.Time, 3);
    }

    [Fact]
    public void PreparedSoundCanBeRepeatedWithoutAllocatingMemory()
    {
        using var clip = Tone(.3f);
        var voice = App.Sound.Prepare(clip);
        Assert.False(voice.IsPlaying);
        // The first two calls allocate memory that later calls reuse. It must not count in the measurement.
        App.Sound.Play(voice);
        App.Sound.Play(voice);
        _app.Advance(.4f);
        for (int i = 0; i < 3; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            App.Sound.Play(voice);
            Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
            // The clip lasts .3 s. In the third round, this proves that Play starts again from the
            // beginning: continuing from the .2 s of the second round would pass the end.
            _app.Advance(.2f);
            Assert.True(voice.IsPlaying);
            // In the second round, the sound isn't played to its end, so that the third round restarts a playing sound.
            _app.Advance(i == 1 ? 0 : .2f);
            Assert.Equal(i == 1, voice.IsPlaying);
        }
    }

    /// <summary>
    /// When a scene is unloaded, the listener disappears together with the sounds. Only the camera remains, which may be far away. The next scene
    /// then loads in slow frames.
    /// </summary>
    [Fact]
    public void LoopOfADestroyedObjectFadesOutWhereItWasHeard()
    {
        using var clip = Tone(10);
        var (car, ears) = (App.Scenes.Persistent.Add(new SceneObject { Position = new(0, 0, 5) }), App.Scenes.Persistent.Add(new SceneObject()));
        App.Graphics.MainCamera = App.Scenes.Persistent.Add(new Camera());
        // The car is 5 units from the listener, within its range of 10, but the camera is far
        // outside it. Measured from the camera, the sounds would be silent at once.
        App.Graphics.MainCamera.Object.Position = new(0, 100, 0);
        App.Sound.Listener = ears;
        var engine = App.Sound.Play(clip, new() { Loops = true, At = car, Range = (0, 10) });
        var horn = App.Sound.Play(clip, new() { At = car, Range = (0, 10) });
        car.Destroy();
        ears.Destroy();
        _app.Frames();
        var slow = new Clock();
        // A single step of 2 s must not skip the fade: the loop has dropped below the .25 it was
        // heard with, but is still audible.
        slow.Step(2);
        App.Sound.Update(slow);
        Assert.InRange(engine.Sound!.Loudness, .1f, .2f);
        _app.Advance(.3f);
        // The horn doesn't loop, so it plays on, at the loudness it had where its object was
        // destroyed.
        Assert.Equal((false, true, .25f), (engine.IsPlaying, horn.IsPlaying, horn.Sound!.Loudness));
        clip.Dispose();
        _app.Frames();
        Assert.False(horn.IsPlaying);
    }

    [Fact]
    public void QuietestSoundEndsWhenThereAreTooMany()
    {
        using var clip = Tone(10);
        App.Sound.Reopen(App.Sound.Output with { Voices = 2 });
        // ToList starts all three sounds before the first check. A lazy query would check the
        // second voice before the third sound pushes it out.
        var voices = new[] { .5f, .1f, .9f }.Select(volume => App.Sound.Play(clip, new() { Volume = volume })).ToList();
        Assert.Equal([true, false, true], voices.Select(voice => voice.IsPlaying));
    }

    [Fact]
    public void VolumeGroupsCanBeNestedAndFadeInDecibels()
    {
        var master = new SoundGroup("master") { Decibels = -20 };
        var music = new SoundGroup("music", master);
        // A gain is 10^(dB / 20), so -20 dB gives .1.
        Assert.Equal(.1f, music.Gain, 4);
        music.Fade(-40, 1);
        _app.Advance(.5f);
        // Halfway from 0 to -40 dB is -20 dB. The master adds another -20 dB, and -40 dB is a gain
        // of .01.
        Assert.Equal(-20, music.Decibels, 2);
        Assert.Equal(.01f, music.Gain, 4);
        music.Decibels = -80;
        // By the formula a tiny gain would be left, but -80 dB counts as complete silence.
        Assert.Equal(0, music.Gain);
    }

    [Fact]
    public void SoundFadesInAndIsLouderForTheNearerEar()
    {
        using var clip = Tone(10);
        App.Sound.Listener = App.Scenes.Persistent.Add(new SceneObject());
        var rising = App.Sound.Play(clip, new() { FadeIn = 1 });
        _app.Advance(.5f);
        Assert.Equal(.5f, rising.Sound!.Loudness, 1);
        var right = App.Scenes.Persistent.Add(new SceneObject { Position = new(1, 0, 0) });
        // Ears holds the left ear first. The object is on the right, so the left ear hears
        // nothing.
        Assert.Equal((0, 1), App.Sound.Play(clip, new() { At = right }).Sound!.Ears);
        Assert.Equal((1, .5f), App.Sound.Play(clip, new() { Pan = -.5f }).Sound!.Ears);
    }

    /// <summary>
    /// The samples are all zero, because the tests read durations and loudness, not the samples.
    /// Only the length matters: .3 s gives 2400 samples.
    /// </summary>
    static SoundClip Tone(float seconds) => new(new SoundData(new short[(int)(seconds * Rate)], 1, Rate));
}
