using static Corvane.SoundConfig.Mixer;

namespace Corvane.Games;

/// <summary>The sounds that are played often during a river race. They are loaded before it starts.</summary>
/// <param name="Maneuver">The sound of a lane change.</param>
/// <param name="GetScore">The sound of a flag that flies to the counter of the points.</param>
public sealed record RaceSounds(
    RepeatedSound Maneuver, RepeatedSound GetScore, RepeatedSound BoosterStart, RepeatedSound BoostInProgress, RepeatedSound BoosterDone)
{
    public static async Task<RaceSounds> Load()
    {
        var config = SoundConfig.C;
        var maneuver = Load(config.planeMiniGameManeuver);
        var getScore = Load(config.planeMiniGameGetScore);
        var boosterStart = Load(config.planeMiniGameBoosterStart);
        var boostInProgress = Load(config.planeMiniGameBoostInProgress, loops: true);
        var boosterDone = Load(config.planeMiniGameBoosterDone);
        await Task.WhenAll(maneuver, getScore, boosterStart, boostInProgress, boosterDone);
        return new(await maneuver, await getScore, await boosterStart, await boostInProgress, await boosterDone);

        static Task<RepeatedSound> Load(SoundData? sound, bool loops = false) => RepeatedSound.Load(sound, MixerType.MiniGame, loops);
    }
}
