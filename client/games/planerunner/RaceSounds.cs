using static Corvane.SoundConfig.Mixer;

namespace Corvane.Games;

/// <summary>The sounds that are played often during a river race. They are loaded before it starts.</summary>
public sealed record RaceSounds(
    RepeatedSound Maneuver, RepeatedSound GetScore, RepeatedSound BoosterStart, RepeatedSound BoostInProgress, RepeatedSound BoosterDone)
{
    public static async Task<RaceSounds> Load()
    {
        var config = SoundConfig.C;
        var loaded = await Task.WhenAll(
            Load(config.planeMiniGameManeuver),
            Load(config.planeMiniGameGetScore),
            Load(config.planeMiniGameBoosterStart),
            Load(config.planeMiniGameBoostInProgress, loops: true),
            Load(config.planeMiniGameBoosterDone));
        return new(loaded[0], loaded[1], loaded[2], loaded[3], loaded[4]);

        static Task<RepeatedSound> Load(SoundData? sound, bool loops = false) => RepeatedSound.Load(sound, MixerType.MiniGame, loops);
    }
}
