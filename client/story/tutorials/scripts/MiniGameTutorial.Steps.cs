using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

// Steps that the tutorials of several events share. If the event's main screen or icon is gone, the tutorial ends and can start again later.
public static partial class MiniGameTutorial
{
    /// <summary>The time in which the player can look at something new before a click continues the tutorial, in seconds.</summary>
    const float SecondsToLook = 1;

    /// <summary>Waits until the event's main screen is the top one.</summary>
    /// <param name="active">Whether to wait until the screen has also finished opening.</param>
    public static Task<MinigamesMainScreen> GetMainScreen(bool active = false) => ScreenController.Instance.HasInStack<MinigamesMainScreen>()
        ? TutorialHelpers.WaitForScreen<MinigamesMainScreen>(active)
        : throw new ClearTutorialException();

    /// <summary>Closes all screens, and returns the icon of an event on the main screen.</summary>
    public static async Task<EventIconView> GetEventButton(EventData eventData)
    {
        await ScreenController.Instance.CloseAllScreens();
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        return main.EventList.Elements<EventIconView>()
            .FirstOrDefault(icon => icon.Mediator is { Behaviour: not null } mediator && eventData.Equals(mediator.Config))
            ?? throw new ClearTutorialException();
    }

    /// <summary>Closes all screens, and lets the player open an event with a click on its icon.</summary>
    public static async Task ClickEventButton(EventData eventData, LString text, CharacterData? character)
    {
        var icon = await GetEventButton(eventData);
        await TutorialSteps.ForceClickUI(icon, pivot: Pivot.middleTop).ShowText(text, character, Pivot.topLeft);
    }

    /// <summary>Explains the points that the player has received for a won game.</summary>
    public static async Task GameAwardSteps(CharacterData character, LString tutorialText)
    {
        var screen = await TutorialHelpers.WaitForScreen<MinigameLevelAwardsScreen>();
        await SecondsToLook;
        await TutorialSteps.AnyTap().AddArrow(screen.scoreTextArea, Pivot.middleTop).ShowText(tutorialText, character, Pivot.bottomLeft);
    }

    /// <summary>Shows a text about the award that the player has just reached.</summary>
    public static async Task StageAwardSteps(CharacterData character, LString tutorialText, Pivot pivot)
    {
        var step = TutorialStep.Start().ShowText(tutorialText, character, pivot);
        await SecondsToLook;
        await step.FinishOnAnyTap();
    }
}
