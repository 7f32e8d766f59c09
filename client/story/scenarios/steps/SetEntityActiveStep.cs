using Corvane.World;

namespace Corvane.Story;

/// <summary>Shows or hides an entity or another object. The change isn't undone after the scenario.</summary>
public sealed class SetEntityActiveStep(SetEntityActiveStepData data, Scenario scenario) : ScenarioStep<SetEntityActiveStepData>(data, scenario)
{
    protected override Task StartInternal()
    {
        var target = FindObject(data) ?? throw new AbortScenarioException("No object to activate");
        target.Active = data.active;
        // Also show or hide the signs and tooltips above the entity.
        target.Get<EntityBehaviour>()?.ui.SetActive(data.active);
        return Task.CompletedTask;
    }
}
