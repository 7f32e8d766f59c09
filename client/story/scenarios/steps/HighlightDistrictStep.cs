using Corvane.Town;

namespace Corvane.Story;

/// <summary>Turns the highlight of a district's buildings on or off. It is turned off when the scenario ends.</summary>
public sealed class HighlightDistrictStep(HighlightDistrictStepData data, Scenario scenario) : ScenarioStep<HighlightDistrictStepData>(data, scenario)
{
    CityBuildingBehaviour[] _buildings = [];

    public override void OnScenarioFinish() => SetHighlight(false);

    protected override Task StartInternal()
    {
        _buildings = [.. (GameScenePlayerCity.Get()?.GetBuildings(data.districtId) ?? []).Where(building =>
            data.living && building.slotData.IsLivingHouse || data.infrastructure && building.slotData.IsInfrastructure)];
        SetHighlight(data.highlight);
        return Task.CompletedTask;
    }

    void SetHighlight(bool shown)
    {
        foreach (var building in _buildings)
            building.Alive()?.Highlight(shown);
    }
}
