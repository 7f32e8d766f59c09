using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Story;

/// <summary>Waits for some time, for a click, or until the player has closed the top screen.</summary>
public sealed class WaitStep(WaitStepData data, Scenario scenario) : ScenarioStep<WaitStepData>(data, scenario)
{
    public override bool WaitPlayerAction => data.type != WaitStepType.Duration;

    /// <summary>Whether the player can only click. To close a screen, the player must be able to use it.</summary>
    public override bool TutorialRequired => data.type == WaitStepType.AnyTap;

    protected override async Task StartInternal()
    {
        switch (data.type)
        {
            case WaitStepType.Duration:
                Scenario.Bubbles.CloseAll();
                await data.duration;
                break;
            case WaitStepType.AnyTap:
                await TutorialSteps.AnyTap();
                break;
            // The main screen is always open, so the scenario would never continue.
            case WaitStepType.ScreenClose when ScreenController.Instance.Peek() is null or MainScreen:
                Log.Warning("Can't wait for MainScreen close");
                break;
            case WaitStepType.ScreenClose:
                await ScreenController.Instance.Peek()!;
                break;
        }
    }
}
