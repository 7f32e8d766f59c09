using Corvane.Gui;

namespace Corvane.Story;

/// <summary>Shows a picture until the player closes it, or a black screen, which closes automatically while the scenario continues.</summary>
public sealed class ShowScreenStep<TScreen, TData>(TData data, Scenario scenario) : ScenarioStep<TData>(data, scenario)
    where TScreen : UIScreen, IScreenSetup<TData> where TData : ShowScreenStepData
{
    public override bool WaitPlayerAction => true;

    protected override async Task StartInternal()
    {
        var screen = await ScreenController.Screen<TScreen>().Show(data);
        // The player may have skipped the scenario while the screen was opening, too early for SkipInternal.
        if (!IsActive)
            screen.Close();
        else if (data.WaitClose)
            await TutorialSteps.AllowScreen(screen);
    }

    protected override void SkipInternal() => ScreenController.Instance.GetTopScreen<TScreen>()?.Close();
}
