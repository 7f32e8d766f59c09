namespace Corvane.Story;

/// <summary>Removes a character or an object that an earlier step has created.</summary>
public sealed class DestroyObjectStep(DestroyObjectStepData data, Scenario scenario) : ScenarioStep<DestroyObjectStepData>(data, scenario)
{
    protected override Task StartInternal()
    {
        if (Scenario.GetObject(data.savedObject) == null)
            throw new AbortScenarioException($"No object {data.savedObject.name}");
        Scenario.DestroyObject(data.savedObject);
        return Task.CompletedTask;
    }
}
