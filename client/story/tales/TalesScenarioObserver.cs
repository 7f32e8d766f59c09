using Corvane.Services;

namespace Corvane.Story;

/// <summary>Tells the statistics how far players watch the scenes of a tale.</summary>
sealed class TalesScenarioObserver(TaleData taleData, GameSceneTales.ScenarioType scenarioType, TaleActionData? actionData) : IScenarioObserver
{
    /// <summary>So often the player has gone on.</summary>
    int _stepIndex;

    public void OnStartStep(ScenarioStep step) { }

    public void OnCompleteStep(ScenarioStep step)
    {
        if (step is { State: ScenarioStepState.Completed, WaitPlayerAction: true })
            AnalyticsEvent.TaleContinueCutscene(taleData, _stepIndex++, scenarioType, actionData).ClientTrack();
    }

    public void OnScenarioStart() { }

    public void OnScenarioFinish() { }
}
