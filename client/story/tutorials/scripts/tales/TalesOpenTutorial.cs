using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Story;
using Corvane.Streets;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>Introduces the player's first tale.</summary>
public static class TalesOpenTutorial
{
    static readonly Lkey text_1 = "The captain has come by twice this morning. For him, that's a speech.";
    static readonly Lkey text_2 = "Let's hear him out.";

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesOpenTutorial);

    public static async Task Start() => await TutorialSystem.Start(TutorialId.TalesOpenTutorial, Steps, when: GameSceneTales.Get() is { ActiveTale: not null }
        && (Inventory.InstanceReadonly.level > 5 || Tutorial.InstanceReadonly.IsFinished(TutorialId.Cargoport)));

    static async Task Steps()
    {
        var meylin = GlobalConfigs.Instance.characters.meylin;
        if (GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>() is not { } hall)
            throw new AbortTutorialException("No City Hall");
        await ScreenController.Instance.CloseAllScreens();
        await TutorialHelpers.MoveToCharacter(meylin, hall, new Pivot(.15f, -.2f, 0), CharacterAnimType.Greeting);
        await TutorialSteps.AnyTap().ShowText(text_1, meylin);
        // A screen that was already on its way may have opened since the tutorial began.
        await ScreenController.Instance.CloseAllScreens();
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        await TutorialSteps.ForceClickUI(main.Part<TaleButton>().Target, pivot: Pivot.middleLeft).Track("Open tale");
        var screen = await TutorialHelpers.WaitForScreen<TaleScreen>(active: true);
        await screen.OpenAnimationsDone;
        TutorialBehaviour.Instance.DestroyCharacter(meylin);
        await TutorialSteps.ForceClickUI(screen.GetFirstCompleteButton(), pivot: Pivot.middleRight)
            .ShowText(text_2, meylin, Pivot.bottomLeft)
            .Track("complete first tale step");
    }
}
