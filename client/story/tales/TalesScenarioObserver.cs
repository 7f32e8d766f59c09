using Corvane.Services;

namespace Corvane.Story;

/// <summary>Reports to analytics how far the player watches a scenario of a tale.</summary>
sealed class TalesScenarioObserver(TaleData taleData, GameSceneTales.ScenarioType scenarioType, TaleActionData? actionData) : IScenarioObserver
{
    /// <summary>How often the player has clicked to continue the scenario.</summary>
    int _stepIndex;

    public void OnCompleteStep(ScenarioStep step)
    {
        if (step is { State: ScenarioStepState.Completed, WaitPlayerAction: true })
            AnalyticsEvent.TaleContinueCutscene(taleData, _stepIndex++, scenarioType, actionData).ClientTrack();
    }
}
