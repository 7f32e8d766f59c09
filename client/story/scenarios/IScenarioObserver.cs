namespace Corvane.Story;

/// <summary>Is notified when a scenario and its steps start and end.</summary>
public interface IScenarioObserver
{
    void OnStartStep(ScenarioStep step) { }

    /// <summary>Called when a step has completed, and for some steps that were skipped. <see cref="ScenarioStep.State"/> tells which.</summary>
    void OnCompleteStep(ScenarioStep step) { }
    void OnScenarioStart() { }
    void OnScenarioFinish() { }
}
