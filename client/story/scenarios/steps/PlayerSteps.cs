using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Streets;

namespace Corvane.Story;

/// <summary>Shows a speech bubble above a character, and waits until the player clicks.</summary>
public sealed class ShowSceneMessageStep(ShowSceneMessageStepData data, Scenario scenario) : ScenarioStep<ShowSceneMessageStepData>(data, scenario)
{
    public override bool WaitPlayerAction => true;

    protected override async Task StartInternal()
    {
        var speaker = await Scenario.GetObject<CharacterBehaviour>(data.character) ?? throw new AbortScenarioException($"No character {data.character.name}");
        if (!data.character.useSaved)
        {
            speaker.Object.WorldPosition = ToWorld(data.position);
            Turn(speaker, data.rotation);
        }
        var bubble = new SceneBubble(speaker, data.Message, data.leftSide) { Rect = { Shift = data.offset } };
        var showing = bubble.Show();
        Scenario.Bubbles.Add(bubble);
        speaker.PlayOnce("talk");
        await showing;
        if (data.taleActionToShow is { } next)
            NextTaleActionView.Instance.SetData(next);
        // If a click only shows the rest of the text, wait for another click.
        do
            if (TutorialSystem.active && IsActive)
                await TutorialSteps.AnyTap();
        while (IsActive && TutorialSystem.active && !bubble.IsDestroyed && bubble.ShowAll());
        if (!bubble.IsDestroyed)
            bubble.IsSaid = true;
    }
}

/// <summary>Shows the words of a character on the screen, as in a tutorial, and waits until the player clicks.</summary>
public sealed class ShowMessageStep(ShowMessageStepData data, Scenario scenario) : ScenarioStep<ShowMessageStepData>(data, scenario)
{
    public override bool WaitPlayerAction => true;

    protected override async Task StartInternal() => await TutorialSteps.AnyTap().ShowText(data.message, data.charater, data.pivot, data.type);
}

/// <summary>Waits for some time, for a click, or until the player has closed the top screen.</summary>
public sealed class WaitStep(WaitStepData data, Scenario scenario) : ScenarioStep<WaitStepData>(data, scenario)
{
    public override bool WaitPlayerAction => data.type != WaitStepType.Duration;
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
            case WaitStepType.ScreenClose when ScreenController.Instance.Peek() is not (null or MainScreen) and var screen:
                await screen;
                break;
            case WaitStepType.ScreenClose:
                Log.Warning("Can't wait for MainScreen close");
                break;
        }
    }
}

/// <summary>Shows a picture or a black screen during a scenario.</summary>
public sealed class ShowScreenStep<TScreen, TData>(TData data, Scenario scenario) : ScenarioStep<TData>(data, scenario)
    where TScreen : UIScreen, IScreenSetup<TData> where TData : ShowScreenStepData
{
    public override bool WaitPlayerAction => true;

    protected override async Task StartInternal()
    {
        var screen = await ScreenController.Screen<TScreen>().Show(data);
        if (!IsActive)
            screen.Close();
        else if (data.WaitClose)
            await TutorialSteps.AllowScreen(screen);
    }

    protected override void SkipInternal() => ScreenController.Instance.GetTopScreen<TScreen>()?.Close();
}
