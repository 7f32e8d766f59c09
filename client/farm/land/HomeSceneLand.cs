using Corvane.World;

namespace Corvane.Farm;

/// <summary>What one hears on the farm and in the town: music, and birds.</summary>
public sealed class HomeSceneLand : WorldComponent<HomeSceneLand>
{
    static readonly SoundData[] Tunes = [Tune("tune-farm"), Tune("tune-town"), Tune("tune-evening")];

    /// <summary>It belongs to the story.</summary>
    static readonly SoundData Theme = Tune("tune-lanterns");

    static readonly SoundData Birds = new() { asset = { guid = "birds" }, minVolume = .3f, maxVolume = .5f, minPitch = .9f, maxPitch = 1.1f };

    /// <summary>A while of quiet after each tune, so that they stay welcome for hours.</summary>
    readonly SoundEmitter _music = new() { sounds = Tunes, minPause = 25, maxPause = 70, startWithPause = false, fadeTime = 1, output = SoundConfig.C.mixer.GetMixer(SoundConfig.Mixer.MixerType.Default).MusicGroup };

    public HomeSceneLand() => Children = [_music, new SoundEmitter { sounds = [Birds], minPause = 12, maxPause = 40 }];

    /// <summary>A scene of the story begins.</summary>
    public void PlayTheme() => _music.Play(Theme).Forget();

    /// <summary>It is over.</summary>
    public void EndTheme() => _music.Pause();

    /// <summary>The music stays behind everything else.</summary>
    static SoundData Tune(string name) => new() { asset = { guid = name }, minVolume = .5f, maxVolume = .5f };
}
