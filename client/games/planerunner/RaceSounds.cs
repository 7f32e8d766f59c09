using static Corvane.SoundConfig.Mixer;

namespace Corvane.Games;

public sealed record RaceSounds(
    RepeatedSound Maneuver, RepeatedSound GetScore, RepeatedSound BoosterStart, RepeatedSound BoostInProgress, RepeatedSound BoosterDone)
{
    public static async Task<RaceSounds> Load()
    {
        var config = SoundConfig.C;
        SoundData?[] sounds =
        [
            config.planeMiniGameManeuver,
            config.planeMiniGameGetScore,
            config.planeMiniGameBoosterStart,
            config.planeMiniGameBoostInProgress,
            config.planeMiniGameBoosterDone
        ];
        var loaded = await Task.WhenAll(sounds.Select(sound =>
            RepeatedSound.Load(sound, MixerType.MiniGame, loops: sound == config.planeMiniGameBoostInProgress)));
        return new(loaded[0], loaded[1], loaded[2], loaded[3], loaded[4]);
    }
}
