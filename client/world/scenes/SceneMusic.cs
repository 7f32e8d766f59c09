namespace Corvane.World;

/// <summary>Plays the music of a scene and the calls of birds, which can be heard everywhere.</summary>
public sealed class SceneMusic : WorldComponent<SceneMusic>
{
    static readonly SoundData[] Tunes = [Tune("tune-farm"), Tune("tune-town"), Tune("tune-evening")];

    static readonly SoundData Theme = Tune("tune-lanterns");

    static readonly SoundData Birds = new() { asset = { guid = "birds" }, minVolume = .3f, maxVolume = .5f, minPitch = .9f, maxPitch = 1.1f };

    /// <summary>Plays the music, with a pause after each tune so that it doesn't get tiresome.</summary>
    readonly SoundEmitter _music = new()
    {
        sounds = Tunes,
        minPause = 25,
        maxPause = 70,
        startWithPause = false,
        fadeTime = 1,
        output = SoundConfig.C.mixer.GetMixer(SoundConfig.Mixer.MixerType.Default).MusicGroup
    };

    public SceneMusic() => Children = [_music, new SoundEmitter { sounds = [Birds], minPause = 12, maxPause = 40 }];

    /// <summary>Plays the music for scenarios instead of the usual one.</summary>
    public void PlayTheme() => _music.Play(Theme).Forget();

    /// <summary>Ends the music for scenarios. The usual music continues after a pause.</summary>
    public void EndTheme() => _music.Pause();

    /// <summary>Returns a tune, at a volume at which it stays in the background.</summary>
    static SoundData Tune(string name) => new() { asset = { guid = name }, minVolume = .5f, maxVolume = .5f };
}
