using Corvane.World;

namespace Corvane.Story;

/// <summary>Animates a cloud that an earlier step has created: starts or stops its rain. The rain always stops at the end of the scenario.</summary>
public sealed class RainStep(RainStepData data, Scenario scenario) : ScenarioStep<RainStepData>(data, scenario)
{
    public override void OnScenarioFinish() => Scenario.GetObject<RainEffect>(data.savedObject)?.Active = false;

    protected override Task StartInternal()
    {
        var cloud = Scenario.GetObject(data.savedObject) ?? throw new AbortScenarioException("No object to animate");
        cloud.Get<RainEffect>()?.Active = data.playRain;
        return Task.CompletedTask;
    }
}
