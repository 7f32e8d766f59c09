using Corvane.World;

namespace Corvane.Farm;

/// <summary>What one hears on the farm and in the town: music, and birds.</summary>
public sealed class HomeSceneLand : WorldComponent<HomeSceneLand>
{
    /// <summary>The music stays behind everything else. The theme of the lanterns belongs to the story.</summary>
    static readonly SoundData[] Tunes = Array.ConvertAll<string, SoundData>(["tune-farm", "tune-town", "tune-evening"], tune => new() { asset = { guid = tune }, minVolume = .5f, maxVolume = .5f });

    static readonly SoundData Birds = new() { asset = { guid = "birds" }, minVolume = .3f, maxVolume = .5f, minPitch = .9f, maxPitch = 1.1f };

    public HomeSceneLand() => Children =
    [
        // A while of quiet after each, so that they stay welcome for hours.
        new SoundEmitter { sounds = Tunes, minPause = 25, maxPause = 70, startWithPause = false, fadeTime = 1, output = SoundConfig.C.mixer.GetMixer(SoundConfig.Mixer.MixerType.Default).MusicGroup },
        new SoundEmitter { sounds = [Birds], minPause = 12, maxPause = 40 },
    ];
}
