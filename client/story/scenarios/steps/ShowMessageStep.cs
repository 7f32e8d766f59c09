namespace Corvane.Story;

/// <summary>Shows the words of a character on the screen, as in a tutorial, and waits until the player clicks.</summary>
public sealed class ShowMessageStep(ShowMessageStepData data, Scenario scenario) : ScenarioStep<ShowMessageStepData>(data, scenario)
{
    public override bool WaitPlayerAction => true;

    protected override async Task StartInternal() => await TutorialSteps.AnyTap().ShowText(data.message, data.charater, data.pivot, data.type);
}
