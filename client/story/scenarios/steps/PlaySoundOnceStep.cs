namespace Corvane.Story;

/// <summary>Plays a sound once, for an object that an earlier step has created. The sound stops if the object is destroyed.</summary>
public sealed class PlaySoundOnceStep(PlaySoundOnceStepData data, Scenario scenario) : ScenarioStep<PlaySoundOnceStepData>(data, scenario)
{
    protected override Task StartInternal()
    {
        if (data.sound.asset.IsNull())
            throw new AbortScenarioException("No sound to play");
        data.sound.PlayEntityInDefault(Scenario.GetObject(data.savedObject) ?? throw new AbortScenarioException("No object to play sound on"));
        return Task.CompletedTask;
    }
}
