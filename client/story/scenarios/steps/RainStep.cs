using Corvane.World;

namespace Corvane.Story;

/// <summary>Starts or stops the rain that an earlier step has created. The rain always stops at the end of the scenario.</summary>
public sealed class RainStep(RainStepData data, Scenario scenario) : ScenarioStep<RainStepData>(data, scenario)
{
    public override void OnScenarioFinish() => Scenario.GetObject<RainEffect>(data.savedObject)?.Active = false;

    protected override Task StartInternal()
    {
        var thing = Scenario.GetObject(data.savedObject) ?? throw new AbortScenarioException("No object to animate");
        // Objects without rain are ignored.
        thing.Get<RainEffect>()?.Active = data.playRain;
        return Task.CompletedTask;
    }
}
