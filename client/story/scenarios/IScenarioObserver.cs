namespace Corvane.Story;

/// <summary>Is told how far a scene is.</summary>
public interface IScenarioObserver
{
    void OnStartStep(ScenarioStep step);
    void OnCompleteStep(ScenarioStep step);
    void OnScenarioStart();
    void OnScenarioFinish();
}
