namespace Corvane.Story;

/// <summary>Places a character or an object at one of the given positions, chosen at random. Creates it, unless an earlier step has done that.</summary>
public sealed class SpawnObjectStep(SpawnObjectStepData data, Scenario scenario) : ScenarioStep<SpawnObjectStepData>(data, scenario)
{
    protected override async Task StartInternal()
    {
        var thing = await Scenario.GetObject(data.ObjectVar) ?? throw new AbortScenarioException($"No object {data.ObjectVar.name}");
        // Don't use the profile's random numbers, since the position has no effect on the profile.
        Place(thing, data.positions[Random.Shared.Next(data.positions.Length)], data.rotation);
    }
}
