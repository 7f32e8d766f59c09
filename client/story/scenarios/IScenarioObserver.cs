namespace Corvane.Story;

/// <summary>Is notified when a scenario and its steps start and end.</summary>
public interface IScenarioObserver
{
    void OnStartStep(ScenarioStep step) { }

    /// <summary>Called when a step has ended, also if the player has skipped it. <see cref="ScenarioStep.State"/> tells which.</summary>
    void OnCompleteStep(ScenarioStep step) { }
    void OnScenarioStart() { }
    void OnScenarioFinish() { }
}
