using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Story;
using Corvane.Streets;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>Introduces the player's first tale: announces it at the City Hall, opens its screen, and lets the player complete its first action.</summary>
public static class TalesOpenTutorial
{
    // The names are also the keys of the translations.
    static readonly Lkey text_1 = "The captain has come by twice this morning. For him, that's a speech.";
    static readonly Lkey text_2 = "Let's hear him out.";

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesOpenTutorial);

    /// <summary>Whether the player knows the captain: from the tutorial about the port, or because the player has reached level 6.</summary>
    static bool KnowsCaptain => Inventory.InstanceReadonly.level > 5 || Tutorial.InstanceReadonly.IsFinished(TutorialId.Cargoport);

    public static async Task Start() =>
        await TutorialSystem.Start(TutorialId.TalesOpenTutorial, Steps, when: GameSceneTales.Get() is { ActiveTale: not null } && KnowsCaptain);

    static async Task Steps()
    {
        var meylin = GlobalConfigs.Instance.characters.meylin;
        if (GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>() is not { } hall)
            throw new AbortTutorialException("No City Hall");
        await ScreenController.Instance.CloseAllScreens();
        var inFront = new Pivot(.15f, -.2f, 0);
        await TutorialSteps.MoveToCharacterAnyTap(meylin, hall, text_1, characterPivot: inFront, animation: CharacterAnimType.Greeting);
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
