using Corvane.Town;

namespace Corvane.Story;

/// <summary>Removes the construction site around the doghouse. It is shown from the start of the scenario until this step.</summary>
public sealed class HideDoghouseConstructStep(HideDoghouseConstructStepData data, Scenario scenario)
    : ScenarioStep<HideDoghouseConstructStepData>(data, scenario)
{
    readonly FarmDoghouseEntityBehaviour? _doghouse = GameScenePlayerCity.Get()?.GetSlot<FarmDoghouseEntityBehaviour>();

    public override void OnScenarioStart() => _doghouse?.AddConstructView().Forget();

    public override void OnScenarioFinish() => _doghouse.Alive()?.HideConstructView().Forget();

    protected override Task StartInternal() => _doghouse?.HideConstructView() ?? Task.CompletedTask;
}
