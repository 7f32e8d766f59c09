namespace Corvane.Story;

/// <summary>Is notified when a scenario and its steps start and end.</summary>
public interface IScenarioObserver
{
    void OnStartStep(ScenarioStep step) { }
    void OnCompleteStep(ScenarioStep step) { }
    void OnScenarioStart() { }
    void OnScenarioFinish() { }
}
